#pragma once

#include "matchmaking/states/PollingMatchMakingState.h"

class ConfirmChallengePopup;

/// A friend's challenge waits for the player's answer, and after that for the battle.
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
    /// False when there is none.
    bool HidePopup();

    Ref<ConfirmChallengePopup> popup;
    bool isAccept = false;
};
