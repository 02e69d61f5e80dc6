#pragma once

#include "Battle.h"

/// Plays a round for those who are no people: cards by chance, for as long as there is energy.
void PlayByComputer(Battle& battle, int team);
