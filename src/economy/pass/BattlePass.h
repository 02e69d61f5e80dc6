#pragma once

#include "store/StoreAction.h"

#include <vector>

/// What the home, the shop and the pass's own screens have to know about it.
namespace BattlePass {

/// Whether the game has one for this account.
bool IsEnabled();
bool IsPremiumEnabled();

/// What whoever shows it asks the server first: the player's score, and all that is missing or old.
std::vector<ActionPtr> GetLoadActions();

} // namespace BattlePass
