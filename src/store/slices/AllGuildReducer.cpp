#include "store/slices/AllGuildReducer.h"

SLICE(AllGuildReducer, GetAllGuilds);

/// The guilds that the answer tells of, or the known one that somebody joined or left.
static std::vector<GuildData> ReadGuilds(const AllGuildData& old, const StoreAction& action) {
    switch (static_cast<StoreActionType>(action.actionType)) {
    case StoreActionType::Guild_Update: {
        // The answer may tell only some of it.
        const AllGuildData::Guild known = old.Get(action.Get<std::string>("guildID"));
        GuildData guild = known ? *known : GuildData();
        if (!JsonRecord::Fill(guild, action.answer)) return {};
        return {guild};
    }
    case StoreActionType::Guild_Create:
    case StoreActionType::Guild_Get: {
        const auto guild = JsonRecord::Read<GuildData>(action.answer);
        if (!guild) return {};
        return {*guild};
    }
    case StoreActionType::Guild_GetRecommends:
    case StoreActionType::Guild_Search:
        return JsonRecord::Read<std::vector<GuildData>>(action.answer["items"])
            .value_or(std::vector<GuildData>());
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
