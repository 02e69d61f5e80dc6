#pragma once

#include "engine/core/Component.h"

/// The places where fighters stand. The children "Left" and "Right" have a child for each place: "SP1", "SP2"
/// and so on.
class BattleSpawnPoints : public Component {
public:
    /// `teamId` is 0 for the left side and 1 for the right side, and `position` counts from 0 on each side.
    /// Returns null and logs an error if there's no such place.
    SceneObject* FindSpawnPoint(int teamId, int position) const;
};
