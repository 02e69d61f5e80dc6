#pragma once

#include "models/modes/TournamentPlayersData.h"

#include <optional>
#include <vector>

/// A line of a tournament's table: a player, or the title of a group of players who win the same.
struct TournamentLine {
    std::optional<TournamentPlayer> player = {};
    /// Set in the title of a group; empty if the group wins nothing.
    std::optional<RewardSchema> reward = {};
};

/// Groups the players by reward and sorts them by rank. Those who haven't played come last.
std::vector<TournamentLine> MakeTournamentTable(const TournamentPlayers& all);
