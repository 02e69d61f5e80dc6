#pragma once

#include "matchmaking/states/MatchMakingState.h"

/// The battle's stage is set up. Loads the scene "Loading"; in PvP, only after the profiles of both players.
class ReadyMatchMakingState final : public MatchMakingState {
public:
    void OnEnter() override;
};
