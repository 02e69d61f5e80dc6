#include "app/constants/LevelTable.h"

#include <algorithm>

namespace LevelTable {

static constexpr int highestLevel = 25;

int GetTotalExp(int level) {
    const int known = std::min(level, highestLevel);
    return known < 2 ? 0 : 10 * known * known * known;
}

int GetExpForLevel(int level) {
    return level > highestLevel ? 0 : GetTotalExp(level) - GetTotalExp(level - 1);
}

int GetLevelForExp(int exp) {
    int level = highestLevel;
    while (level > 1 && exp < GetTotalExp(level)) --level;
    return level;
}

} // namespace LevelTable
