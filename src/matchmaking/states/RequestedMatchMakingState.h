#pragma once

#include "matchmaking/states/MatchMakingState.h"

/// The server has taken a request, and somebody else will bring the battle's header.
class RequestedMatchMakingState final : public MatchMakingState {
public:
    void OnEnter() override;
    MatchMakingStateType Tick() override;
    bool Abort() override;

private:
    std::int64_t lastAbortTimeMS = 0;
};
