#pragma once

#include "models/economy/MailsData.h"
#include "ui/framework/ServerChange.h"
#include "ui/widgets/lists/DynamicScrollerCellView.h"

#include <vector>

class AlertNumberController;
class Button;
class Label;
class RewardItemView;

/// A mail, either as a row in the list of MailBoxView or with its text and rewards beside the list.
class MailView : public DynamicScrollerCellView {
public:
    void Setup(const MailItem& mail);
    const std::string& GetId() const { return data.id; }
    void SetSelected(bool value);

    Event<const std::string&> onClick;

private:
    friend Reflection;

    void OnClick() { onClick(data.id); }
    void OnClaim();
    void ShowRewards();
    /// Animates the "claimed" stamp. Called when the player has just claimed the rewards.
    void PlayStamp();

    Ref<Label> titleText;
    Ref<Label> contentText;
    Ref<Label> timeText;
    Ref<SceneObject> panelReward;
    std::vector<Ref<RewardItemView>> rewardViews;
    Ref<Button> buttonClaim;
    Ref<AlertNumberController> badge;
    Ref<SceneObject> objectClaimed;
    Ref<SceneObject> objectSelected;
    Ref<SceneObject> objectUnread;
    Ref<SceneObject> objectRead;

    MailItem data;
    ServerChange change;
};
