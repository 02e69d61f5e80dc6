#pragma once

#include "engine/core/Component.h"
#include "models/economy/QuestsData.h"
#include "ui/framework/ServerChange.h"

#include <vector>

class AlertNumberController;
class Label;
class RewardItemView;
class Slider;

/// A quest: a line in the list of QuestHub, or the chosen one, large, where it is claimed.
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
    Ref<SceneObject> objClaimed; ///< Nothing is left of it.
    // A line has
    Ref<AlertNumberController> badge;
    Ref<RewardItemView> singleReward; ///< The one that attracts most.
    Ref<SceneObject> objSelected;
    // The chosen quest has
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
