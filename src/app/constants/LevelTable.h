#pragma once

/// The experience that makes a creature's level, from 1 to 25.
namespace LevelTable {

/// What a creature needs in all to have the level.
int GetTotalExp(int level);
/// What it needs from the level before.
int GetExpForLevel(int level);
int GetLevelForExp(int exp);

} // namespace LevelTable
