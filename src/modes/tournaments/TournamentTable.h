#pragma once

#include "models/modes/TournamentPlayersData.h"

#include <optional>
#include <vector>

/// A line of a tournament's table: a player, or the title of a group of players with what each of them wins.
struct TournamentLine {
    std::optional<TournamentPlayer> player = {};
    /// None above those who win nothing.
    std::optional<RewardSchema> reward = {};
};

/// The players in groups, first those who have played, by rank.
std::vector<TournamentLine> MakeTournamentTable(const TournamentPlayers& all);
