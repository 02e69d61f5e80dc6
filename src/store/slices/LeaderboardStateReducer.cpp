/*
 * Contains only the SLICE line; Next always returns the old value.
 */
#include "store/slices/LeaderboardStateReducer.h"

SLICE(LeaderboardStateReducer, GetLeaderboard);
