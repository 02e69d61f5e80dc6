#pragma once

#include <array>

/// The experience that makes a creature's level, from 1 to 25.
namespace LevelTable {

/// What a creature needs in all for level 2, 3 and so on: ten times the level's cube.
inline constexpr std::array<int, 24> ExpRequires = {
    80,     270,    640,    1'250,  2'160,  3'430,  5'120,  7'290,  10'000,  13'310,  17'280,  21'970,
    27'440, 33'750, 40'960, 49'130, 58'320, 68'590, 80'000, 92'610, 106'480, 121'670, 138'240, 156'250};

/// What a creature needs in all to have the level.
int GetTotalExp(int level);
/// What it needs from the level before.
int GetExpForLevel(int level);
int GetLevelForExp(int exp);

} // namespace LevelTable
