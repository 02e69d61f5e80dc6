#pragma once

#include "engine/core/Component.h"
#include "models/economy/QuestsData.h"
#include "ui/framework/ServerChange.h"

#include <vector>

class AlertNumberController;
class Label;
class RewardItemView;
class Slider;

/// A quest, either as a row in the list of QuestHub or with all details and the button that claims it.
class QuestView : public Component {
public:
    void Setup(const QuestItem& quest);
    const QuestItem& GetQuest() const { return data; }
    void SetSelected(bool value);
    bool IsClaiming() const { return change.IsBusy(); }

    Event<QuestView*> onClick;

private:
    friend Reflection;

    void OnClick() { onClick(this); }
    void OnClickClaim();
    void ShowRewards(bool isPremium);

    Ref<Label> textDesc;
    Ref<Label> textProgress;
    Ref<Slider> sliderProgress;
    Ref<SceneObject> objClaimed; ///< shown if everything has been claimed
    // Only in rows
    Ref<AlertNumberController> badge;
    Ref<RewardItemView> singleReward; ///< the most attractive reward
    Ref<SceneObject> objSelected;
    // Only in the details
    Ref<SceneObject> buttonClaim;
    std::vector<Ref<RewardItemView>> rewardViews;
    Ref<SceneObject> normalRewardClaimed;
    Ref<SceneObject> panelPremiumReward;
    std::vector<Ref<RewardItemView>> premiumRewardViews;
    Ref<SceneObject> premiumRewardClaimed;
    Ref<SceneObject> objPremiumLocked;

    QuestItem data;
    ServerChange change;
};
