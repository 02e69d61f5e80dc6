#pragma once

#include "matchmaking/states/MatchMakingState.h"

/// The server has accepted a request. Waits until `sharedData` has the battle's info, which this state
/// doesn't request itself. No other state leads here at present.
class RequestedMatchMakingState final : public MatchMakingState {
public:
    void OnEnter() override;
    MatchMakingStateType Tick() override;
    bool Abort() override;

private:
    std::int64_t lastAbortTimeMS = 0;
};
