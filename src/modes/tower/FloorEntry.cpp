/*
 * Joins a tower's floors with the player's wins and works out which floors are open. List does
 * this once for the whole tower, and the resulting entries then answer questions about single
 * difficulties by index.
 */
#include "modes/tower/FloorEntry.h"

#include <algorithm>

std::vector<TowerFloor::Fighter> FloorEntry::GetEnemies() const {
    // Only the last scene's team is shown.
    return floor->scenes.empty() ? std::vector<TowerFloor::Fighter>() : floor->scenes.back().fighters;
}

int FloorEntry::GetWins(int difficulty) const {
    // A floor without recorded wins has an empty list here, so its indexes count as 0 wins.
    if (difficulty < 0 || difficulty >= std::ssize(difficultyWins)) return 0;
    return difficultyWins[static_cast<std::size_t>(difficulty)].wins;
}

int FloorEntry::CountWonDifficulties() const {
    // Counts difficulties, not wins: wins of 3, 1 and 0 give 2.
    const auto isWon = [](const auto& one) { return one.wins > 0; };
    return static_cast<int>(std::ranges::count_if(difficultyWins, isWon));
}

std::vector<FloorEntry> FloorEntry::List(const std::shared_ptr<const Tower>& tower,
                                         const UserTower& progress) {
    std::vector<FloorEntry> floors;
    // Stays -1 without a win, so that only position 0 is unlocked below. With wins at positions 0
    // and 2 it becomes 2, and positions 0 to 3 are open.
    int lastWon = -1; // the index of the highest floor that the player has won
    for (const TowerFloor& floor : tower->floors) {
        FloorEntry& entry = floors.emplace_back();
        entry.towerID = tower->id;
        // The pointer to the floor shares ownership of the whole tower, so the floor stays valid
        // as long as an entry refers to it.
        entry.floor = {tower, &floor};
        const auto known = std::ranges::find(progress.floors, floor.index, &UserTowerFloor::index);
        if (known != progress.floors.end()) entry.difficultyWins = known->difficulties;
        if (entry.CountWonDifficulties() > 0) lastWon = static_cast<int>(std::ssize(floors)) - 1;
    }
    // Each won floor unlocks the next one. The first floor is always open.
    for (int i = 0; i < std::ssize(floors); ++i)
        floors[static_cast<std::size_t>(i)].isUnlocked = i <= lastWon + 1;
    if (!floors.empty()) floors.back().isTop = true;
    return floors;
}
