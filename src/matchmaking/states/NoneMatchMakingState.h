#pragma once

#include "matchmaking/states/MatchMakingState.h"

/// Waits until all that went before has ended.
class NoneMatchMakingState final : public MatchMakingState {
public:
    MatchMakingStateType Tick() override;
};
