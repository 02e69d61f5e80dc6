/*
 * Converts between experience and levels with the sorted table ExpRequires, whose first entry
 * belongs to level 2.
 */
#include "app/constants/LevelTable.h"

#include <algorithm>

namespace LevelTable {

// The 24 entries cover levels 2 to 25, hence the 1.
static constexpr int highestLevel = ExpRequires.size() + 1;

int GetTotalExp(int level) {
    // Level 2 reads index 0, and level 30 is capped to 25, which reads index 23.
    return level < 2 ? 0 : ExpRequires[static_cast<std::size_t>(std::min(level, highestLevel) - 2)];
}

int GetExpForLevel(int level) {
    // Level 3 takes 270 - 80 = 190.
    return level > highestLevel ? 0 : GetTotalExp(level) - GetTotalExp(level - 1);
}

int GetLevelForExp(int exp) {
    // Counts the entries that are not above `exp`: 79 gives level 1, and 80 gives level 2.
    return 1 + static_cast<int>(std::ranges::upper_bound(ExpRequires, exp) - ExpRequires.begin());
}

} // namespace LevelTable
