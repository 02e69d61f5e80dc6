#pragma once

#include "store/StoreAction.h"

#include <vector>

/// Facts about the battle pass for the home screen, the shop and the pass's own screens.
namespace BattlePass {

/// Whether the game offers a battle pass for this type of account.
bool IsEnabled();
bool IsPremiumEnabled();

/// Creates the requests for a screen with the battle pass: the player's score, and all that is outdated.
std::vector<ActionPtr> GetLoadActions();

} // namespace BattlePass
