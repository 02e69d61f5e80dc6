#pragma once

#include "ui/framework/ViewOf.h"

#include <string>

class Button;
class EnumSelector;
class Label;
class Toggle;

/// Challenges a friend, with whose id it is opened: the player sets the rules, and waits for the answer. Why
/// a challenge came to nothing, HomeMatchToasts tells.
class ChallengeFriendPopup : public ViewOf<std::string> {
public:
    // For the layout's button. Whoever closes it takes the challenge back.
    void SendChallenge();

protected:
    void OnBeforeShow(const std::string& friendId) override;
    void OnFrame() override;
    void OnBeforeHide() override;
    bool OnBack() override;

private:
    friend Reflection;

    void FillData();
    void SetWaiting(bool value);
    void CancelChallenge();
    void ShowWaitingFor(const std::string& name);

    Ref<Label> messageText;
    Ref<Button> cancelButton;
    Ref<Button> quitButton;
    Ref<Button> challengeButton;
    Ref<EnumSelector> levelSelector;
    Ref<Toggle> toggleCardLv2;

    std::string challengee;
    /// The challenge is on its way, or a battle begins.
    bool isWaiting = false;
    double sentAt = 0;
};
