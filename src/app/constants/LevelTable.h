#pragma once

#include <array>

/// The experience that creatures need for their levels, from 1 to 25.
namespace LevelTable {

/// The total experience needed for level 2, 3 and so on: ten times the cube of the level.
inline constexpr std::array<int, 24> ExpRequires = {
    80,     270,    640,    1'250,  2'160,  3'430,  5'120,  7'290,  10'000,  13'310,  17'280,  21'970,
    27'440, 33'750, 40'960, 49'130, 58'320, 68'590, 80'000, 92'610, 106'480, 121'670, 138'240, 156'250};

/// The total experience needed to reach the level.
int GetTotalExp(int level);
/// The experience needed to get from the previous level to this one.
int GetExpForLevel(int level);
int GetLevelForExp(int exp);

} // namespace LevelTable
