#pragma once

#include "engine/data/Date.h"
#include "models/ResponseData.h"

#include <string>
#include <vector>

/// What the player has won on a floor.
struct UserTowerFloor {
    struct DifficultyWins {
        double difficulty = 0;
        int wins = 0;
    };

    int index = 0;                            ///< Of the tower's floor.
    std::vector<DifficultyWins> difficulties; ///< In the order of the floor's own.
};

/// How far the player has come in a tower.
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

    /// None for a tower of which the server hasn't told yet.
    const UserTower* Find(const std::string& towerID) const;
    /// Appends the towers that only the older value has.
    void MergeOld(const UserTowersData& old);
};
