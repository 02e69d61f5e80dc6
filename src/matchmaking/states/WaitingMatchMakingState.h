#pragma once

#include "matchmaking/states/PollingMatchMakingState.h"

/// The player is doing something that this client doesn't know. Waits until that is over.
class WaitingMatchMakingState final : public PollingMatchMakingState {
public:
    void OnEnter() override;
    MatchMakingStateType Tick() override;

private:
    MatchMakingStateType OnMyStates(const MyStatesData& mine) override;
};
