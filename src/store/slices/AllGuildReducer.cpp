#include "store/slices/AllGuildReducer.h"

#include "app/util/JsonUtil.h"

SLICE(AllGuildReducer, GetAllGuilds);

/// The guilds of a list, which may tell less of them than their own pages.
static std::vector<GuildData> ReadList(const AllGuildData& old, const Json& list) {
    std::vector<GuildData> guilds;
    for (const Json& item : list.Items()) {
        const AllGuildData::Guild known = old.Get(JsonUtil::GetString(item, "id"));
        if (const auto guild = ReadUpdated(known.get(), item)) guilds.push_back(*guild);
    }
    return guilds;
}

/// The guilds that the answer tells of, or the known one that somebody joined or left.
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
        // Of a new one the answer may only tell the number. Its page reads the rest.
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
