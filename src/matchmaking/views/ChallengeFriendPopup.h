#pragma once

#include "ui/framework/ViewOf.h"

#include <string>

class Button;
class EnumSelector;
class Label;
class Toggle;

/// Lets the player challenge a friend: choose the rules, send the challenge and wait for the answer. Opened
/// with the friend's id. If the challenge fails, HomeMatchToasts reports why.
class ChallengeFriendPopup : public ViewOf<std::string> {
public:
    /// Called by the layout's button. Closing the popup withdraws the challenge.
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
    /// Whether the challenge has been sent. Also true while the battle starts.
    bool isWaiting = false;
    double sentAt = 0;
};
