#pragma once

#include <string>

/// The battle that another player is currently in.
namespace LiveBattle {

/// Takes the player to this battle as a watcher, or shows why that isn't possible.
void Watch(const std::string& player);

} // namespace LiveBattle
