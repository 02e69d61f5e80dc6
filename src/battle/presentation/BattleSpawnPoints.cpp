#include "battle/presentation/BattleSpawnPoints.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"

#include <fmt/format.h>

REFLECT(BattleSpawnPoints, Component) {}

SceneObject* BattleSpawnPoints::FindSpawnPoint(int teamId, int position) const {
    SceneObject* found = GetObject()->Find(fmt::format("{}/SP{}", teamId ? "Right" : "Left", position + 1));
    if (!found) Log::Error("Invalid position: {}", position);
    return found;
}
