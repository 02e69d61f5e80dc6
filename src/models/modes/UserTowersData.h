#pragma once

#include "engine/data/Date.h"
#include "models/ResponseData.h"

#include <string>
#include <vector>

/// The player's wins on a floor.
struct UserTowerFloor {
    struct DifficultyWins {
        double difficulty = 0;
        int wins = 0;
    };

    int index = 0;                            ///< the same as TowerFloor::index
    std::vector<DifficultyWins> difficulties; ///< in the same order as TowerFloor::difficulties
};

/// The player's progress in a tower.
struct UserTower {
    std::string towerID;
    std::vector<UserTowerFloor> floors;
    Date updatedAt;

    bool IsOutOfDate() const;
};

class UserTowersData : public ResponseData {
public:
    std::string_view GetName() const override { return "UserTowerData"; }

    std::vector<UserTower> items;

    /// Null if the server hasn't sent the player's progress in this tower yet.
    const UserTower* Find(const std::string& towerID) const;
    /// Appends the towers that only `old` has.
    void MergeOld(const UserTowersData& old);
};
