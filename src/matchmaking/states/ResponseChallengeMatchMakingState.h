#pragma once

#include "matchmaking/states/PollingMatchMakingState.h"

class ConfirmChallengePopup;

/// A friend has challenged the player. Waits for the player's answer, and then for the battle.
class ResponseChallengeMatchMakingState final : public PollingMatchMakingState {
public:
    void OnEnter() override;
    void OnExit() override;
    MatchMakingStateType Tick() override;

private:
    MatchMakingStateType OnMyStates(const MyStatesData& mine) override;
    void ShowPopup();
    void OnNameLoaded(const std::string& player, const std::string& name);
    void OnPopupAnswer(bool accept);
    void Accept();
    void Reject();
    /// Returns false if there's no popup.
    bool HidePopup();

    Ref<ConfirmChallengePopup> popup;
    bool isAccept = false;
};
