#pragma once

#include "engine/core/Task.h"

#include <string>

/// Leads who is signed in and at home into a battle of the practice server, also where no screen does yet.
namespace BattleDoor {

/// "pvp", "pve" for a stage of three scenes, "replay" for a battle that is over, or "watch" for a friend's
/// that goes on. Everything happens while frames pass; throws when there is no such kind or no such battle.
Task<> Open(std::string kind);

/// The battle's scene is there, and nothing hides it any more.
bool IsBattleSeen();

} // namespace BattleDoor
