#pragma once

#include "models/modes/TowersData.h"
#include "models/modes/UserTowersData.h"

#include <memory>
#include <string>
#include <vector>

/// A floor as the player finds it: what waits there, and what he has won.
struct FloorEntry {
    std::string towerID;
    std::shared_ptr<const TowerFloor> floor;
    std::vector<UserTowerFloor::DifficultyWins> difficultyWins;
    bool isUnlocked = false;
    /// Nothing is above it.
    bool isTop = false;

    /// Whoever is seen there; nobody where the server names no team.
    std::vector<TowerFloor::Fighter> GetEnemies() const;
    int GetWins(int difficulty) const;
    /// How many of its difficulties are won.
    int CountWonDifficulties() const;
    /// A difficulty opens once as many are won as come before it.
    bool IsOpen(int difficulty) const { return isUnlocked && difficulty <= CountWonDifficulties(); }

    /// All floors from below. The one above the last that is won is open, and so are all below it.
    static std::vector<FloorEntry> List(const std::shared_ptr<const Tower>& tower, const UserTower& progress);
};
