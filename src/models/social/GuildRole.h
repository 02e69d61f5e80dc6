#pragma once

#include <string>
#include <string_view>

/// The roles of a guild's members.
namespace GuildRole {

inline constexpr const char* owner = "owner";
inline constexpr const char* commander = "commander";
inline constexpr const char* member = "member";
inline constexpr const char* intern = "intern";

/// The highest role first.
inline constexpr const char* all[] = {owner, commander, member, intern};

/// Returns the index in `all`, which is 0 for the highest role. Unknown roles get -1 and so rank even higher.
int GetRank(std::string_view role);
/// Whether the role is that of an owner or commander, who manage the other members.
inline bool IsLeader(std::string_view role) {
    return role == owner || role == commander;
}
/// In the player's language.
std::string GetName(std::string_view role);

} // namespace GuildRole
