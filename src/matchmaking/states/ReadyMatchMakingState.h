#pragma once

#include "matchmaking/states/MatchMakingState.h"

/// The battle's stage is set up. Loads the profiles of both players in PvP, and then the scene "Loading".
class ReadyMatchMakingState final : public MatchMakingState {
public:
    void OnEnter() override;
};
