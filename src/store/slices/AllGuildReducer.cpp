#include "store/slices/AllGuildReducer.h"

#include "app/util/JsonUtil.h"

SLICE(AllGuildReducer, GetAllGuilds);

/// Reads guilds from a list, which may have less detail than a guild's own page.
static std::vector<GuildData> ReadList(const AllGuildData& old, const Json& list) {
    std::vector<GuildData> guilds;
    for (const Json& item : list.Items()) {
        const AllGuildData::Guild known = old.Get(JsonUtil::GetString(item, "id"));
        if (const auto guild = ReadUpdated(known.get(), item)) guilds.push_back(*guild);
    }
    return guilds;
}

/// Returns the guilds that the action has changed: those in the answer, or the one that a player has
/// joined or left.
static std::vector<GuildData> ReadGuilds(const AllGuildData& old, const StoreAction& action) {
    switch (static_cast<StoreActionType>(action.actionType)) {
    case StoreActionType::Guild_Update: {
        const AllGuildData::Guild known = old.Get(action.Get<std::string>("guildID"));
        const auto guild = ReadUpdated(known.get(), action.answer);
        if (!guild) return {};
        return {*guild};
    }
    case StoreActionType::Guild_Create:
    case StoreActionType::Guild_Get: {
        const auto guild = JsonRecord::Read<GuildData>(action.answer);
        // The answer may contain only the new guild's id. The guild's page loads the rest.
        if (!guild || (action.Is(StoreActionType::Guild_Create) && guild->name.empty())) return {};
        return {*guild};
    }
    case StoreActionType::Guild_GetRecommends:
    case StoreActionType::Guild_Search:
        return ReadList(old, action.answer["items"]);
    case StoreActionType::Guild_Join:
    case StoreActionType::Guild_Leave:
    case StoreActionType::Guild_KickMember: {
        const AllGuildData::Guild known = old.Get(action.Get<std::string>("guildID"));
        if (!known) return {};
        GuildData guild = *known;
        guild.memberCounts += action.Is(StoreActionType::Guild_Join) ? 1 : -1;
        return {guild};
    }
    default:
        return {};
    }
}

AllGuildReducer::Value AllGuildReducer::Next(const Value& old, StoreAction& action) {
    if (action.Is(StoreActionType::Guild_Delete)) {
        const auto next = std::make_shared<AllGuildData>(*old);
        next->map.Remove(action.Get<std::string>("guildID"));
        return next;
    }
    std::shared_ptr<AllGuildData> next;
    for (GuildData& guild : ReadGuilds(*old, action)) {
        if (guild.id.empty()) continue;
        if (!next) next = std::make_shared<AllGuildData>(*old);
        guild.updatedAt = Date::Now();
        next->map[guild.id] = std::make_shared<GuildData>(guild);
    }
    return next ? next : old;
}
