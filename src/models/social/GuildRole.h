#pragma once

#include <string>
#include <string_view>

/// What members are to their guild.
namespace GuildRole {

inline constexpr const char* owner = "owner";
inline constexpr const char* commander = "commander";
inline constexpr const char* member = "member";
inline constexpr const char* intern = "intern";

/// The highest rank first.
inline constexpr const char* all[] = {owner, commander, member, intern};

/// 0 for the highest; -1, which is above all, for a role that isn't known.
int GetRank(std::string_view role);
/// Owners and commanders look after the others.
inline bool IsLeader(std::string_view role) {
    return role == owner || role == commander;
}
/// In the player's language.
std::string GetName(std::string_view role);

} // namespace GuildRole
