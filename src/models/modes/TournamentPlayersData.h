#pragma once

#include "engine/core/OrderedMap.h"
#include "models/modes/TournamentsData.h"

/// A player's results in a tournament.
struct TournamentPlayer {
    std::string clientId;
    int elo = 1200;
    int rank = 1;
    int wins = 0;
    int totalBattles = 0;

    bool HasPlayed() const { return totalBattles > 0; }
};

struct TournamentPlayers {
    Tournament tournament;
    std::vector<TournamentPlayer> players;
    Date updatedAt;

    /// Reads the server's response about one tournament. Empty if it has no id.
    static std::optional<TournamentPlayers> FromJson(const Json& answer);
};

/// The participants of all tournaments that the player has looked at.
class TournamentPlayersData : public ResponseData {
public:
    using Players = std::shared_ptr<const TournamentPlayers>;

    std::string_view GetName() const override { return "TournamentPlayersData"; }

    /// By tournament id.
    OrderedMap<int, Players> items;

    /// Null if they aren't known.
    Players Get(int id) const;
    /// Replaces what is known about the tournament, and sets `updatedAt` to the current time.
    void Upsert(TournamentPlayers players);
};
