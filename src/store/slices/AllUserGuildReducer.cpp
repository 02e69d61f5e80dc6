/*
 * Records which guild and role each player has, as learned from guild actions. ReadPlayers turns
 * an action into pairs of player id and guild, and Next writes these over a copy of the map, all
 * with the same timestamp. An action that yields no pairs leaves the state as it was.
 */
#include "store/slices/AllUserGuildReducer.h"

#include "app/util/JsonUtil.h"
#include "engine/data/Letters.h"
#include "models/LoginData.h"
#include "models/social/AllGuildMembersData.h"
#include "store/GameServerAPI.h"

SLICE(AllUserGuildReducer, GetAllUserGuild);

/// Returns the players whose guild or role the action has changed.
static std::vector<std::pair<std::string, UserGuild>> ReadPlayers(const StoreAction& action) {
    // Create, join, leave and delete concern the logged-in player and use this id. Kicks and role
    // changes name the player in "address".
    const std::string& me = GameServerAPI::Store()->GetLoginData()->userId;
    const auto guildID = action.Get<std::string>("guildID");
    const auto address = action.Get<std::string>("address");
    switch (static_cast<StoreActionType>(action.actionType)) {
    case StoreActionType::Guild_Create: {
        const std::string created = JsonUtil::GetString(action.answer, "id");
        if (created.empty()) return {};
        return {{me, {.guildID = created, .role = GuildRole::owner}}};
    }
    case StoreActionType::Guild_GetMembers_MyGuild:
    case StoreActionType::Guild_GetMembers: {
        // Without this check, a list stored from an earlier answer would be read below and get a
        // fresh timestamp.
        if (!action.answer.IsObject()) return {};
        std::vector<std::pair<std::string, UserGuild>> players;
        // The store already has the members from this answer, since AllGuildMembersReducer runs first.
        const auto members = GameServerAPI::Store()->GetAllGuildMembers()->Get(guildID);
        for (const GuildMember& member : members->items)
            players.push_back({member.clientID, {guildID, member.role}});
        return players;
    }
    case StoreActionType::Guild_CheckUserGuild: {
        const auto guild = JsonRecord::Read<UserGuild>(action.answer);
        if (!guild) return {};
        return {{address, *guild}};
    }
    case StoreActionType::Guild_Join:
        // No role is set, so it keeps the default of UserGuild.
        return {{me, {.guildID = guildID}}};
    case StoreActionType::Guild_ChangeMemberRole:
        return {{address, {.guildID = guildID, .role = action.Get<std::string>("role")}}};
    case StoreActionType::Guild_KickMember:
        // An empty UserGuild overwrites the player's former guild. The entry itself stays in the
        // map, with the time of the change.
        return {{address, {}}};
    case StoreActionType::Guild_Leave:
    case StoreActionType::Guild_Delete:
        return {{me, {}}};
    default:
        return {};
    }
}

AllUserGuildReducer::Value AllUserGuildReducer::Next(const Value& old, StoreAction& action) {
    auto players = ReadPlayers(action);
    if (players.empty()) return old;
    const auto next = std::make_shared<AllUserGuildData>(*old);
    const Date now = Date::Now();
    for (auto& [id, guild] : players) {
        guild.updatedAt = now;
        // Ids can come straight from an action's "address", so they are lowered here. Otherwise
        // one player could get two entries that differ only in capitals.
        next->map[Letters::Lower(id)] = std::move(guild);
    }
    return next;
}
