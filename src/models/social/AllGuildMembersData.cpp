/*
 * Maps guild members to data and answers questions about their rights, presence and time in the
 * guild. Members are kept in one shared list for each guild, and each list has its own age.
 */
#include "models/social/AllGuildMembersData.h"

#include "app/Main.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "models/StateModel.h"

REFLECT(GuildMember) {
    FIELDS(guildID, clientID, role);
    FIELD(cp).Key("contributionPoints");
    FIELD(gp).Key("guildPoints");
    FIELDS(state, revokes, lastTimeOnline, joinedAt);
}
REFLECT(GuildMembersData) {
    FIELDS(items, updatedAt);
}
REFLECT(AllGuildMembersData) {
    FIELDS(map);
}

bool GuildMember::IsMuted() const {
    // Rights are compared by their text; a member with no revokes isn't muted.
    return std::ranges::find(revokes, send_message) != revokes.end();
}

bool GuildMember::IsOnline() const {
    // At 60 seconds the member still counts as online, at 61 no longer.
    return Main::TrustedServerUnixTimeS() - lastTimeOnline.Seconds() < 61;
}

bool GuildMember::CanGainGP(int afterDays) const {
    // Division drops the time of day: 86,399,999 ms is day 0 and 86,400,000 ms is day 1. Somebody
    // who joined just before midnight UTC thus has one day a moment later.
    const auto dayOf = [](const Date& date) { return date.milliseconds / 86'400'000; };
    return dayOf(Date::Now()) - dayOf(joinedAt) >= afterDays;
}

const GuildMember* GuildMembersData::Get(std::string_view address) const {
    // Only `address` is lowered here, so a clientID stored with capitals would never match.
    const auto found = std::ranges::find(items, Letters::Lower(address), &GuildMember::clientID);
    return found == items.end() ? nullptr : &*found;
}

bool GuildMembersData::IsOutdated(int timeout) const {
    return StateModel::IsOutdated(updatedAt, timeout);
}

AllGuildMembersData::Members AllGuildMembersData::Get(const std::string& guildID) const {
    const Members* found = map.Find(guildID);
    // A null list in the map is treated like a missing guild, so callers never get null.
    return found && *found ? *found : std::make_shared<GuildMembersData>();
}
