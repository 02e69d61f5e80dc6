#pragma once

#include "app/constants/CharacterClass.h"

#include <vector>

// The practice server includes this header too, so it mustn't depend on the rest of the client.

namespace GenesDecoder {

struct BaseStats {
    int hp = 0;
    int speed = 0;
    int skill = 0;
    int morale = 0;

    bool operator==(const BaseStats&) const = default;
};

/// Calculates a creature's stats. `classes` has the class of the body, then the class of each part.
inline BaseStats GetBaseStats(const std::vector<CharacterClass>& classes) {
    // The strengths and weaknesses of the body's class, in steps of 4 around a base of 35.
    constexpr BaseStats bodyOffsets[] = {{-1, 0, -1, 2}, {0, -1, 0, 1},   {-2, 2, 0, 0},  {2, -1, -1, 0},
                                         {1, 1, 0, -2},  {1, 0, -1, 0},   {-1, 1, 2, -2}, {0, 1, 1, -2},
                                         {2, 1, -2, -1}, {-9, -9, -9, -9}};
    // What each part adds, by its class. No part adds skill.
    constexpr BaseStats partBonuses[] = {{0, 1, 0, 3}, {1, 0, 0, 3}, {0, 3, 0, 1}, {3, 0, 0, 1}, {1, 3, 0, 0},
                                         {3, 1, 0, 0}, {},           {},           {},           {}};
    const BaseStats& offsets = bodyOffsets[static_cast<std::size_t>(classes.at(0))];
    const auto base = [](int offset) { return offset * 4 + 35; };
    BaseStats stats{base(offsets.hp), base(offsets.speed), base(offsets.skill), base(offsets.morale)};
    for (std::size_t i = 1; i < classes.size(); ++i) {
        const BaseStats& bonus = partBonuses[static_cast<std::size_t>(classes[i])];
        stats.hp += bonus.hp;
        stats.speed += bonus.speed;
        stats.morale += bonus.morale;
    }
    stats.hp = stats.hp * 6 + 190;
    return stats;
}

} // namespace GenesDecoder
