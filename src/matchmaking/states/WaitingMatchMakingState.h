#pragma once

#include "matchmaking/states/PollingMatchMakingState.h"

/// The player does something that this client doesn't know, and it lets him finish.
class WaitingMatchMakingState final : public PollingMatchMakingState {
public:
    void OnEnter() override;
    MatchMakingStateType Tick() override;

private:
    MatchMakingStateType OnMyStates(const MyStatesData& mine) override;
};
