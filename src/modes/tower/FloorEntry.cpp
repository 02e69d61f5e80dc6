#include "modes/tower/FloorEntry.h"

#include <algorithm>

std::vector<TowerFloor::Fighter> FloorEntry::GetEnemies() const {
    return floor->scenes.empty() ? std::vector<TowerFloor::Fighter>() : floor->scenes.back().fighters;
}

int FloorEntry::GetWins(int difficulty) const {
    return difficulty >= 0 && difficulty < std::ssize(won) ? won[static_cast<std::size_t>(difficulty)].wins
                                                           : 0;
}

int FloorEntry::CountWon() const {
    return static_cast<int>(std::ranges::count_if(won, [](const auto& one) { return one.wins > 0; }));
}

std::vector<FloorEntry> FloorEntry::List(const std::shared_ptr<const Tower>& tower,
                                         const UserTower& progress) {
    std::vector<FloorEntry> floors;
    int lastWon = -1;
    for (const TowerFloor& floor : tower->floors) {
        FloorEntry& entry = floors.emplace_back();
        entry.towerID = tower->id;
        entry.floor = {tower, &floor};
        const auto known = std::ranges::find(progress.floors, floor.index, &UserTowerFloor::index);
        if (known != progress.floors.end()) entry.won = known->difficulties;
        if (entry.CountWon() > 0) lastWon = static_cast<int>(std::ssize(floors)) - 1;
    }
    for (int i = 0; i < std::ssize(floors); ++i)
        floors[static_cast<std::size_t>(i)].isUnlocked = i <= lastWon + 1;
    if (!floors.empty()) floors.back().isTop = true;
    return floors;
}
