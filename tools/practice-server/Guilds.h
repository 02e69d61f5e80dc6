#pragma once

#include <boost/json/fwd.hpp>

#include <cstdint>
#include <string>
#include <string_view>

class World;

namespace json = boost::json;

/// A player's place in a guild.
struct GuildMembership {
    const std::string& player;
    json::object& guild;
    json::object& member;

    std::string_view GetRole() const;
    /// These refuse who has a lower rank.
    void RequireOwner() const;
    void RequireLeader() const;
};

namespace Guilds {

/// Refuses a player without a guild.
GuildMembership GetMembership(World& world, const std::string& player);

/// Guild points, for the player and the guild. Nothing happens without one.
void AddPoints(World& world, const std::string& player, const char* source, int amount);

/// The creatures that its members lend the guild, as they are by now.
json::value& GetVault(World& world, json::object& guild);
/// Fills the vault of a player's guild with creatures that this member lends, in all states.
void FillVault(World& world, const std::string& member, std::int64_t firstCreature, int count);
/// So many players more in the player's guild.
void FillMembers(World& world, const std::string& player, int count);

/// The members of each guild share its prize by their points, and begin anew.
void EndSeason(World& world);

/// The guild as profiles show it; null without one.
json::value GetSummary(World& world, std::string_view player);

/// Lets the player's guild have said so much more.
void FillChat(World& world, const std::string& player, int count);

} // namespace Guilds
