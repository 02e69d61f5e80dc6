/*
 * Keeps the member lists of guilds up to date, by guild id, from the parameters and answers of
 * guild actions. A loaded list replaces the guild's previous one, while joins, departures, mutes
 * and role changes edit a copy of the stored list. Next picks the case, and the helpers hand the
 * edited list to SetMembers, which puts it into a copy of the state. The old state is left
 * unaltered, since others may still hold it.
 */
#include "store/slices/AllGuildMembersReducer.h"

#include "app/util/CommonExtensions.h"
#include "engine/data/Letters.h"
#include "models/social/AllUserGuildData.h"

SLICE(AllGuildMembersReducer, GetAllGuildMembers);

using Value = AllGuildMembersReducer::Value;

static Value SetMembers(const Value& old, const std::string& guildID, GuildMembersData members) {
    if (guildID.empty()) return old; // the player's guild isn't known yet
    // The copy shares the other guilds' lists through their pointers. Only this guild gets a new
    // one.
    const auto next = std::make_shared<AllGuildMembersData>(*old);
    next->map[guildID] = std::make_shared<GuildMembersData>(std::move(members));
    return next;
}

static Value TakeList(const Value& old, const StoreAction& action) {
    auto members = JsonRecord::Read<GuildMembersData>(action.answer);
    if (!members) return old;
    const auto guildID = action.Get<std::string>("guildID");
    for (GuildMember& member : members->items) {
        // The guild id comes from the action's parameters, not from the answer.
        member.guildID = guildID;
        member.clientID = Letters::Lower(member.clientID); // some servers send ids in capitals
    }
    members->updatedAt = Date::Now();
    return SetMembers(old, guildID, std::move(*members));
}

/// Changes a member if the guild's list contains it.
template <class Change>
static Value ChangeMember(const Value& old, const std::string& guildID, const std::string& address,
                          Change change) {
    // A copy, so that `change` can't touch the list that the old state still holds.
    GuildMembersData members = *old->Get(guildID);
    const auto member = std::ranges::find(members.items, address, &GuildMember::clientID);
    if (member == members.items.end()) return old;
    change(*member);
    return SetMembers(old, guildID, std::move(members));
}

static Value ChangeRole(const Value& old, const std::string& guildID, const std::string& address,
                        const std::string& role) {
    return ChangeMember(old, guildID, address, [&](GuildMember& member) { member.role = role; });
}

static Value AddMember(const Value& old, const std::string& guildID, const std::string& address) {
    GuildMembersData members = *old->Get(guildID);
    GuildMember joined{.guildID = guildID, .clientID = address};
    joined.lastTimeOnline.milliseconds += 86'400'000; // shown as online until the list is reloaded
    // Matched by clientID, so a player who joins again isn't listed twice.
    CommonExtensions::Upsert(members.items, joined, &GuildMember::clientID);
    return SetMembers(old, guildID, std::move(members));
}

static Value RemoveMember(const Value& old, const std::string& guildID, const std::string& address) {
    GuildMembersData members = *old->Get(guildID);
    std::erase_if(members.items, [&](const GuildMember& member) { return member.clientID == address; });
    return SetMembers(old, guildID, std::move(members));
}

static void Mute(GuildMember& member) {
    member.revokes.push_back(GuildMember::send_message);
}

static void Unmute(GuildMember& member) {
    const auto revoke = std::ranges::find(member.revokes, GuildMember::send_message);
    // Erasing end() is undefined behaviour, so a member without this revoke is left as is.
    if (revoke != member.revokes.end()) member.revokes.erase(revoke);
}

Value AllGuildMembersReducer::Next(const Value& old, StoreAction& action) {
    const auto guildID = action.Get<std::string>("guildID");
    // Loaded members have lower-case ids and the helpers compare exactly, so addresses must be
    // lowered before any helper runs. Otherwise a player whose address arrives in capitals
    // wouldn't be found.
    const std::string address = Letters::Lower(action.Get<std::string>("address"));
    // Mute and unmute name the player in "member", the other cases in "address".
    const std::string mutedAddress = Letters::Lower(action.Get<std::string>("member"));
    switch (static_cast<StoreActionType>(action.actionType)) {
    case StoreActionType::Guild_GetMembers_MyGuild:
    case StoreActionType::Guild_GetMembers:
        return TakeList(old, action);
    case StoreActionType::Guild_CheckUserGuild: {
        // The guild id comes from the answer here, not from the action. Only the role is updated:
        // a player who isn't in that guild's list is not added.
        const auto guild = JsonRecord::Read<UserGuild>(action.answer);
        return guild ? ChangeRole(old, guild->guildID, address, guild->role) : old;
    }
    case StoreActionType::Guild_ChangeMemberRole:
        return ChangeRole(old, guildID, address, action.Get<std::string>("role"));
    case StoreActionType::Guild_Mute:
        return ChangeMember(old, guildID, mutedAddress, &Mute);
    case StoreActionType::Guild_Unmute:
        return ChangeMember(old, guildID, mutedAddress, &Unmute);
    case StoreActionType::Guild_Join:
        return AddMember(old, guildID, address);
    case StoreActionType::Guild_KickMember:
    case StoreActionType::Guild_Leave:
        return RemoveMember(old, guildID, address);
    case StoreActionType::Guild_Delete: {
        // Drops the guild's whole list, so this case bypasses SetMembers, which can only store
        // one.
        const auto next = std::make_shared<AllGuildMembersData>(*old);
        next->map.Remove(guildID);
        return next;
    }
    default:
        return old;
    }
}
