#include "store/slices/TournamentReducer.h"

#include "app/util/CommonExtensions.h"
#include "app/util/JsonUtil.h"
#include "models/LoginData.h"
#include "store/GameServerAPI.h"
#include "store/config/AccountMode.h"

#include <algorithm>

SLICE(TournamentReducer, GetTournaments);

using Value = TournamentReducer::Value;

static Value TakeList(const Value& old, const StoreAction& action) {
    if (!action.answer.IsObject()) return old;
    const auto next = std::make_shared<TournamentsData>(*old);
    const bool isMine = action.Is(StoreActionType::Tour_GetListByPlayer);
    if (isMine) next->joinedTours.clear();
    for (const Json& item : action.answer["userCreatedTournaments"].Items()) {
        const auto tournament = Tournament::FromJson(item);
        if (!tournament) continue;
        next->Upsert(*tournament);
        if (isMine) next->joinedTours.push_back(tournament->id);
    }
    next->loaded = true;
    if (AccountMode::IsWeb2Mode()) next->Cleanup();
    return next;
}

static Value Register(const Value& old, const StoreAction& action) {
    const auto known = old->Get(action.Get<int>("id"));
    if (!known) return old;
    const auto next = std::make_shared<TournamentsData>(*old);
    Tournament tournament = *known;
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
    if (GameServerAPI::Store()->GetLoginData()->IsMe(action.Get<std::string>("address")))
        std::erase(next->joinedTours, tournament.id);
    return next;
}

/// The list of players is complete: the host may have removed the player meanwhile.
static void SyncJoined(std::vector<int>& joined, int id, const Json& players) {
    std::erase(joined, id);
    const std::string& me = GameServerAPI::Store()->GetLoginData()->userId;
    if (std::ranges::any_of(players.Items(), [&](const Json& one) { return one["clientId"].Text() == me; }))
        joined.push_back(id);
}

Value TournamentReducer::Next(const Value& old, StoreAction& action) {
    switch (static_cast<StoreActionType>(action.actionType)) {
    case StoreActionType::Tour_GetList:
    case StoreActionType::Tour_GetListByPlayer:
        return TakeList(old, action);
    case StoreActionType::Tour_GetDetail:
    case StoreActionType::Tour_Create: {
        const bool isNew = action.Is(StoreActionType::Tour_Create);
        const auto tournament = Tournament::FromJson(action.answer[isNew ? "tournament" : "tournamentInfo"]);
        if (!tournament) return old;
        const auto next = std::make_shared<TournamentsData>(*old);
        next->Upsert(*tournament);
        if (isNew) {
            CommonExtensions::AddIfNotExist(next->joinedTours, tournament->id);
        } else if (action.answer["players"].IsList()) {
            SyncJoined(next->joinedTours, tournament->id, action.answer["players"]);
        }
        return next;
    }
    case StoreActionType::Tour_Register:
        return Register(old, action);
    case StoreActionType::Tour_KickMember:
        return Kick(old, action);
    default:
        return old;
    }
}
