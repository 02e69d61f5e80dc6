#pragma once

#include "engine/core/Component.h"

/// The places where fighters stand. The children "Left" and "Right" have a child for each place: "SP1", "SP2"
/// and so on.
class BattleSpawnPoints : public Component {
public:
    /// `teamId` is 0 for the team whose view the player has, which stands on the left. `position` starts at
    /// 0. Returns null and logs an error if there's no such place.
    SceneObject* FindSpawnPoint(int teamId, int position) const;
};
