#pragma once

#include "engine/core/OrderedMap.h"
#include "models/modes/TournamentsData.h"

/// How a player stands in a tournament.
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

    /// From what the server says of one tournament; none without its id.
    static std::optional<TournamentPlayers> FromJson(const Json& answer);
};

/// The players of the tournaments that the player has looked at.
class TournamentPlayersData : public ResponseData {
public:
    using Players = std::shared_ptr<const TournamentPlayers>;

    std::string_view GetName() const override { return "TournamentPlayersData"; }

    /// By tournament.
    OrderedMap<int, Players> items;

    /// None while they aren't known.
    Players Get(int id) const;
    /// In place of what was known of that tournament, as read now.
    void Upsert(TournamentPlayers players);
};
