/*
 * Keeps the player-made tournaments and, in joinedTours, the ids of those in which the player
 * takes part. Next returns either the old pointer, if there is nothing to change, or a changed
 * copy. The two collections must stay in step, so actions that add or remove the player also
 * update joinedTours. For Web2 accounts, Cleanup runs when a list arrives and again on
 * GetPlayerStats, as either may come first.
 */
#include "store/slices/TournamentReducer.h"

#include "app/util/CommonExtensions.h"
#include "app/util/JsonUtil.h"
#include "models/LoginData.h"
#include "models/modes/TournamentPlayersData.h"
#include "store/GameServerAPI.h"
#include "store/config/AccountMode.h"

#include <algorithm>

SLICE(TournamentReducer, GetTournaments);

using Value = TournamentReducer::Value;

static Value TakeList(const Value& old, const StoreAction& action) {
    if (!action.answer.IsObject()) return old;
    const auto next = std::make_shared<TournamentsData>(*old);
    const bool isMine = action.Is(StoreActionType::Tour_GetListByPlayer);
    // The player's own list is taken as complete, so the ids are collected anew from it. The
    // general list leaves joinedTours alone.
    if (isMine) next->joinedTours.clear();
    for (const Json& item : action.answer["userCreatedTournaments"].Items()) {
        // For a tournament that isn't in the slice yet, this is null, and FromJson below gets a
        // null pointer.
        const auto known = old->Get(JsonUtil::GetInt(item, "id"));
        const auto tournament = Tournament::FromJson(item, known.get());
        // An unreadable item is skipped without giving up the rest of the list.
        if (!tournament) continue;
        next->Upsert(*tournament);
        if (isMine) next->joinedTours.push_back(tournament->id);
    }
    // Set even if the list is empty, so that "no tournaments" differs from "not loaded yet".
    next->loaded = true;
    if (AccountMode::IsWeb2Mode()) next->Cleanup(); // removes tournaments for tokens
    return next;
}

/// Removes tournaments that ordinary accounts can't use. On the first sign-in, the account type arrives
/// after the list.
static Value RemoveTokenTournaments(const Value& old) {
    if (!AccountMode::IsWeb2Mode()) return old;
    const auto next = std::make_shared<TournamentsData>(*old);
    next->Cleanup();
    // A cleanup can only make the list shorter, so the sizes show whether it did anything. If 2 of
    // 5 tournaments go, 3 < 5 and the copy is returned; if none go, the old pointer stays.
    return next->tournaments.size() < old->tournaments.size() ? next : old;
}

static Value Register(const Value& old, const StoreAction& action) {
    const auto known = old->Get(action.Get<int>("id"));
    if (!known) return old;
    const auto next = std::make_shared<TournamentsData>(*old);
    Tournament tournament = *known;
    // The server's total replaces the stored count, since other players may have registered in the
    // meantime.
    tournament.currentPlayers = JsonUtil::GetInt(action.answer, "totalRegistered", tournament.currentPlayers);
    next->Upsert(tournament);
    CommonExtensions::AddIfNotExist(next->joinedTours, tournament.id);
    return next;
}

static Value Kick(const Value& old, const StoreAction& action) {
    const auto known = old->Get(action.Get<int>("id"));
    if (!known) return old;
    const auto next = std::make_shared<TournamentsData>(*old);
    Tournament tournament = *known;
    --tournament.currentPlayers;
    next->Upsert(tournament);
    // A host can remove somebody else, which changes the count but not whether this player takes
    // part.
    if (GameServerAPI::Store()->GetLoginData()->IsMe(action.Get<std::string>("address")))
        std::erase(next->joinedTours, tournament.id);
    return next;
}

/// Updates whether the player takes part. The host may have removed the player meanwhile, but only a complete
/// list of players proves that.
static void UpdateJoined(std::vector<int>& joined, const TournamentPlayers& read) {
    const auto me = GameServerAPI::Store()->GetLoginData();
    const auto isMe = [&](const TournamentPlayer& player) { return me->IsMe(player.clientId); };
    // With 8 entries read and a count of 8, a missing player has been removed. With 5 entries of
    // 8, the player may be among the other 3, so the id stays.
    const bool isComplete = std::ssize(read.players) == read.tournament.currentPlayers;
    // Finding the player is proof even in an incomplete list, so this is tested before
    // completeness.
    if (std::ranges::any_of(read.players, isMe)) {
        CommonExtensions::AddIfNotExist(joined, read.tournament.id);
    } else if (isComplete) {
        std::erase(joined, read.tournament.id);
    }
}

Value TournamentReducer::Next(const Value& old, StoreAction& action) {
    switch (static_cast<StoreActionType>(action.actionType)) {
    case StoreActionType::Tour_GetList:
    case StoreActionType::Tour_GetListByPlayer:
        return TakeList(old, action);
    case StoreActionType::Tour_GetDetail:
    case StoreActionType::Tour_Create: {
        const bool isNew = action.Is(StoreActionType::Tour_Create);
        const auto read = TournamentPlayers::FromJson(action.answer);
        // An answer with only the new tournament's id isn't enough.
        if (isNew && (!read || read->tournament.name.empty())) action.needsReread = true;
        // This exit comes after needsReread is set, so an unreadable answer to Tour_Create still
        // asks for a reread.
        if (!read) return old;
        const auto next = std::make_shared<TournamentsData>(*old);
        next->Upsert(read->tournament);
        if (isNew) {
            // Whoever creates a tournament counts as taking part, whatever the answer says about
            // players.
            CommonExtensions::AddIfNotExist(next->joinedTours, read->tournament.id);
        } else if (!action.answer["players"].IsAbsent()) {
            // Reached only if the answer has a "players" key, since an answer without it says
            // nothing about who takes part.
            UpdateJoined(next->joinedTours, *read);
        }
        return next;
    }
    case StoreActionType::Tour_Register:
        return Register(old, action);
    case StoreActionType::Tour_KickMember:
        return Kick(old, action);
    case StoreActionType::GetPlayerStats:
        return RemoveTokenTournaments(old);
    default:
        return old;
    }
}
