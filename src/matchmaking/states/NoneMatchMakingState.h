#pragma once

#include "matchmaking/states/MatchMakingState.h"

/// Disconnects from the battle server, and waits until all requests have been sent and no delay is left.
class NoneMatchMakingState final : public MatchMakingState {
public:
    MatchMakingStateType Tick() override;
};
