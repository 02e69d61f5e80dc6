#pragma once

#include "matchmaking/states/MatchMakingState.h"

/// The battle's stage is pushed: goes on to the scene "Loading", with the profiles of both players.
class ReadyMatchMakingState final : public MatchMakingState {
public:
    void OnEnter() override;
};
