#pragma once

#include "models/economy/UserBattlePassesData.h"
#include "ui/framework/ServerChange.h"

/// Claims steps of the battle pass, and shows what they have brought once the server has given it.
namespace PassClaim {

void One(ServerChange& change, const ClaimableStep& step);
/// All that wait, one after another, before the player's eyes.
void All(ServerChange& change);

/// Asks what a pass may have given or cost, for when an answer doesn't tell.
ActionPtr Reread();

} // namespace PassClaim
