#pragma once

#include "models/modes/TowersData.h"
#include "models/modes/UserTowersData.h"

#include <memory>
#include <string>
#include <vector>

/// A floor of a tower, together with the player's progress there.
struct FloorEntry {
    std::string towerID;
    std::shared_ptr<const TowerFloor> floor;
    std::vector<UserTowerFloor::DifficultyWins> difficultyWins;
    bool isUnlocked = false;
    /// Whether it's the tower's highest floor.
    bool isTop = false;

    /// Returns the enemies that are shown; empty if the server has sent no team.
    std::vector<TowerFloor::Fighter> GetEnemies() const;
    int GetWins(int difficulty) const;
    int CountWonDifficulties() const;
    /// Whether the player can fight at the difficulty with this index. It opens once all easier ones are won.
    bool IsOpen(int difficulty) const { return isUnlocked && difficulty <= CountWonDifficulties(); }

    /// Returns the tower's floors from the lowest up. The floor above the highest one won is unlocked, and so
    /// are all below it.
    static std::vector<FloorEntry> List(const std::shared_ptr<const Tower>& tower, const UserTower& progress);
};
