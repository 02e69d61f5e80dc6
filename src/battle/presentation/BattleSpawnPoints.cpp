/*
 * Turns a team and a position into the path of a child object: team 0 and position 2 give
 * "Left/SP3". Any team but 0 is on the right.
 */
#include "battle/presentation/BattleSpawnPoints.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"

#include <fmt/format.h>

REFLECT(BattleSpawnPoints, Component) {}

SceneObject* BattleSpawnPoints::FindSpawnPoint(int teamId, int position) const {
    const char* side = teamId == 0 ? "Left" : "Right";
    SceneObject* found = GetObject()->Find(fmt::format("{}/SP{}", side, position + 1));
    if (!found) Log::Error("Invalid position: {}", position);
    return found;
}
