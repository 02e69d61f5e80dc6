#pragma once

#include "engine/core/Component.h"

/// Knows where fighters stand: its children "Left" and "Right" have a child for each place, from "SP1" on.
class BattleSpawnPoints : public Component {
public:
    /// The team that the player views, 0, stands on the left. Positions count from 0. None, with the reason
    /// logged, where there is no such place.
    SceneObject* FindSpawnPoint(int teamId, int position) const;
};
