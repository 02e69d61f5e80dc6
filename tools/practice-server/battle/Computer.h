#pragma once

#include "Battle.h"

/// Picks cards for a team and marks it as ready. The record's `strength` is the percentage of good choices;
/// all others are random.
void PlayByComputer(Battle& battle, int team);
