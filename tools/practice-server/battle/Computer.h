#pragma once

#include "Battle.h"

/// Plays a round for those who are no people. How many in a hundred of its choices are good ones stands in
/// the battle's record; all others are left to chance.
void PlayByComputer(Battle& battle, int team);
