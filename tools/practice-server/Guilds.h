#pragma once

#include <boost/json/fwd.hpp>

#include <cstdint>
#include <string>
#include <string_view>

class World;

namespace json = boost::json;

/// A member of a guild: the player, the guild, and its record of the player.
struct GuildMembership {
    const std::string& player;
    json::object& guild;
    json::object& member;

    std::string_view GetRole() const;
    /// Throw if the player has a lower rank.
    void RequireOwner() const;
    void RequireLeader() const;
};

namespace Guilds {

/// Throws if the player has no guild.
GuildMembership GetMembership(World& world, const std::string& player);

/// Adds guild points for the player, and so for the guild. Does nothing if the player has no guild.
void AddPoints(World& world, const std::string& player, const char* source, int amount);

/// Returns the creatures that members lend to the guild, after updating their statuses to the current time.
json::value& GetVault(World& world, json::object& guild);
/// Adds creatures to the vault of the member's guild, lent by this member, in all statuses.
void FillVault(World& world, const std::string& member, std::int64_t firstCreature, int count);
/// Adds this many new players to the player's guild.
void FillMembers(World& world, const std::string& player, int count);

/// Divides each guild's prize among its members by their points, and resets the points.
void EndSeason(World& world);

/// Returns the player's guild as profiles show it; null if there is none.
json::value GetSummary(World& world, std::string_view player);

/// Adds this many messages to the chat of the player's guild.
void FillChat(World& world, const std::string& player, int count);

} // namespace Guilds
