#include "store/slices/AllUserGuildReducer.h"

#include "models/LoginData.h"
#include "models/social/AllGuildMembersData.h"
#include "store/GameServerAPI.h"

SLICE(AllUserGuildReducer, GetAllUserGuild);

/// The players whose guild the action tells of.
static OrderedMap<std::string, UserGuild> ReadPlayers(const StoreAction& action) {
    const std::string& me = GameServerAPI::Store()->GetLoginData()->userId;
    const auto guildID = action.Get<std::string>("guildID");
    const auto address = action.Get<std::string>("address");
    switch (static_cast<StoreActionType>(action.actionType)) {
    case StoreActionType::Guild_Create: {
        const std::string& created = action.answer["id"].Text();
        if (created.empty()) return {};
        return {{me, {.guildID = created, .role = GuildRole::owner}}};
    }
    case StoreActionType::Guild_GetMembers_MyGuild:
    case StoreActionType::Guild_GetMembers: {
        OrderedMap<std::string, UserGuild> players;
        const auto members = JsonRecord::Read<GuildMembersData>(action.answer).value_or(GuildMembersData());
        for (const GuildMember& member : members.items) players[member.clientID] = {guildID, member.role};
        return players;
    }
    case StoreActionType::Guild_CheckUserGuild: {
        const auto guild = JsonRecord::Read<UserGuild>(action.answer);
        if (!guild) return {};
        return {{address, *guild}};
    }
    case StoreActionType::Guild_Join:
        return {{me, {.guildID = guildID}}};
    case StoreActionType::Guild_ChangeMemberRole:
        return {{address, {.guildID = guildID, .role = action.Get<std::string>("role")}}};
    case StoreActionType::Guild_KickMember:
        return {{address, {}}};
    case StoreActionType::Guild_Leave:
    case StoreActionType::Guild_Delete:
        return {{me, {}}};
    default:
        return {};
    }
}

AllUserGuildReducer::Value AllUserGuildReducer::Next(const Value& old, StoreAction& action) {
    const auto players = ReadPlayers(action);
    if (players.IsEmpty()) return old;
    const auto next = std::make_shared<AllUserGuildData>(*old);
    for (const auto& [id, guild] : players) {
        next->map[id] = guild;
        next->map[id].updatedAt = Date::Now();
    }
    return next;
}
