#pragma once

#include "models/economy/UserBattlePassesData.h"
#include "ui/framework/ServerChange.h"

/// Claims steps of the battle pass, and then shows their rewards.
namespace PassClaim {

void One(ServerChange& change, const ClaimableStep& step);
/// Claims all available steps, one per second, so that the player can follow.
void All(ServerChange& change);

/// Creates the request that reads all that a pass may have changed; see ServerChangeOptions::reread.
ActionPtr Reread();

} // namespace PassClaim
