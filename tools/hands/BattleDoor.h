#pragma once

#include "engine/core/Task.h"

#include <string>

/// Starts battles on the practice server. The player must be signed in.
namespace BattleDoor {

/// Opens a battle once the home scene is ready: "pvp" against the computer, "pve" in a stage with three
/// scenes, "replay" of a finished battle, or "watch" for a live one between two other players. Frames must
/// run meanwhile. Throws if `kind` is unknown or the server can't start the battle.
Task<> Open(std::string kind);

/// Whether the battle is on screen: its scene has started, and no loading screen hides it.
bool IsBattleVisible();

} // namespace BattleDoor
