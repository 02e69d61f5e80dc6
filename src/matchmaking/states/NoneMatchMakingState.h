#pragma once

#include "matchmaking/states/MatchMakingState.h"

/// Disconnects from the battle server, unless the screen in BattleEntry::connectionOwner is using it. Lasts
/// until the connection is closed, all requests have been sent and no delay is left.
class NoneMatchMakingState final : public MatchMakingState {
public:
    MatchMakingStateType Tick() override;
};
