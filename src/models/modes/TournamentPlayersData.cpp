#include "models/modes/TournamentPlayersData.h"

#include "engine/core/Reflect.h"

REFLECT(TournamentPlayer) {
    FIELDS(clientId, elo, rank, wins, totalBattles);
}
REFLECT(TournamentPlayers) {
    FIELD(tournament).Key("tournamentInfo");
    FIELDS(players, updatedAt);
}
REFLECT(TournamentPlayersData) {
    FIELDS(items);
}

TournamentPlayersData::Players TournamentPlayersData::Get(int id) const {
    const Players* found = items.Find(id);
    return found ? *found : nullptr;
}

void TournamentPlayersData::Upsert(TournamentPlayers players) {
    players.updatedAt = Date::Now();
    items[players.tournament.id] = std::make_shared<TournamentPlayers>(std::move(players));
}
