#pragma once

#include <string>

/// The battle that another player is currently in.
namespace LiveBattle {

/// Lets the local player watch this player's battle, or shows why that isn't possible.
void Watch(const std::string& player);

} // namespace LiveBattle
