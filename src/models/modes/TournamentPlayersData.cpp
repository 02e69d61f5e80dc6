/*
 * Reads the participants of a tournament from a server's response and keeps them by tournament id.
 */
#include "models/modes/TournamentPlayersData.h"

#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"
#include "engine/data/Letters.h"

REFLECT(TournamentPlayer) {
    FIELDS(clientId, elo, rank, wins, totalBattles);
}
REFLECT(TournamentPlayers) {
    FIELD(tournament).Key("tournamentInfo");
    FIELD(tournament).OnlyRead(); // servers use either key
    FIELDS(players, updatedAt);
}
REFLECT(TournamentPlayersData) {
    FIELDS(items);
}

std::optional<TournamentPlayers> TournamentPlayers::FromJson(const Json& answer) {
    auto read = JsonRecord::Read<TournamentPlayers>(answer);
    // 0 is the default, so it also stands for an id that the response left out.
    if (!read || read->tournament.id == 0) return std::nullopt;
    // Some servers write ids with capital letters.
    read->tournament.owner = Letters::Lower(read->tournament.owner);
    // Owner and players get the same spelling, so their ids can be compared directly.
    for (TournamentPlayer& player : read->players) player.clientId = Letters::Lower(player.clientId);
    return read;
}

TournamentPlayersData::Players TournamentPlayersData::Get(int id) const {
    const Players* found = items.Find(id);
    return found ? *found : nullptr;
}

void TournamentPlayersData::Upsert(TournamentPlayers players) {
    players.updatedAt = Date::Now();
    // Stores a new object instead of changing the old one, so whoever still holds a result of Get
    // keeps consistent data.
    items[players.tournament.id] = std::make_shared<TournamentPlayers>(std::move(players));
}
