/*
 * Keeps the list of players for each tournament. Next asks ReadPlayers for the new list of the
 * tournament in the action and upserts it into a copy of the slice; an empty result leaves the
 * slice alone. Registering and kicking edit a list that is already here, so they have no effect
 * until the tournament has been read or created. BattlesOver takes another path and clears the
 * times of all lists.
 */
#include "store/slices/TournamentPlayersReducer.h"

#include "app/util/CommonExtensions.h"
#include "app/util/JsonUtil.h"
#include "engine/data/Letters.h"
#include "models/LoginData.h"
#include "store/GameServerAPI.h"
#include "store/config/RemoteConfigRoot.h"

SLICE(TournamentPlayersReducer, GetTournamentPlayers);

/// The player's entry in a tournament, right after registering.
static TournamentPlayer CreateMyEntry(int rank) {
    // The id is stored in lower case and is also the key by which Tour_Register looks for an
    // existing entry.
    return {.clientId = Letters::Lower(GameServerAPI::Store()->GetLoginData()->userId),
            .elo = RemoteConfigRoot::Current().tournament.defaultElo,
            .rank = rank};
}

/// Returns the tournament's players after the action. Empty if it hasn't changed them.
static std::optional<TournamentPlayers> ReadPlayers(const TournamentPlayersData& old,
                                                    const StoreAction& action) {
    const auto known = old.Get(action.Get<int>("id"));
    switch (static_cast<StoreActionType>(action.actionType)) {
    case StoreActionType::Tour_GetDetail:
        return TournamentPlayers::FromJson(action.answer);
    case StoreActionType::Tour_Create: {
        auto created = TournamentPlayers::FromJson(action.answer);
        constexpr int firstRank = 1;
        // Replaces the list from the answer with the player alone, who gets rank 1 as the creator.
        if (created) created->players = {CreateMyEntry(firstRank)};
        return created;
    }
    case StoreActionType::Tour_Register: {
        if (!known) return std::nullopt;
        TournamentPlayers players = *known;
        // This is a reference, so the next line also changes the count in the copied tournament.
        // With a totalRegistered of 8, the count and the new player's rank are both 8; without it,
        // the known count is used for both.
        int& playerCount = players.tournament.currentPlayers;
        playerCount = JsonUtil::GetInt(action.answer, "totalRegistered", playerCount);
        const TournamentPlayer me = CreateMyEntry(playerCount); // a new player has the last rank
        CommonExtensions::AddIfNotExist(players.players, me, &TournamentPlayer::clientId);
        return players;
    }
    case StoreActionType::Tour_KickMember: {
        if (!known) return std::nullopt;
        TournamentPlayers players = *known;
        --players.tournament.currentPlayers;
        // CreateMyEntry stores ids in lower case, while the address in the request may have
        // capitals, so the case is ignored.
        std::erase_if(players.players, [&](const TournamentPlayer& player) {
            return Letters::EqualIgnoringCase(player.clientId, action.Get<std::string>("address"));
        });
        return players;
    }
    default:
        return std::nullopt;
    }
}

// The old value shares its lists with the copy, so each list is copied too before its time is
// cleared. The players themselves are kept.
static TournamentPlayersReducer::Value MakeOutdated(const TournamentPlayersData& old) {
    const auto next = std::make_shared<TournamentPlayersData>(old);
    for (auto& [id, players] : next->items) {
        const auto outdated = std::make_shared<TournamentPlayers>(*players);
        outdated->updatedAt = {};
        players = outdated;
    }
    return next;
}

TournamentPlayersReducer::Value TournamentPlayersReducer::Next(const Value& old, StoreAction& action) {
    // This comes first because it concerns all tournaments, whereas ReadPlayers looks up a single
    // id from the action.
    if (action.Is(StoreActionType::BattlesOver)) return MakeOutdated(*old);
    const auto players = ReadPlayers(*old, action);
    if (!players) return old;
    const auto next = std::make_shared<TournamentPlayersData>(*old);
    next->Upsert(*players);
    return next;
}
