#pragma once

#include <string>

/// The battle that another player is in right now.
namespace LiveBattle {

/// Brings the player there, or tells why not.
void Watch(const std::string& player);

} // namespace LiveBattle
