/*
 * Gives a role its translated name and its rank, the position in `all`.
 */
#include "models/social/GuildRole.h"

#include "localization/LocText.h"

#include <algorithm>
#include <iterator>

std::string GuildRole::GetName(std::string_view role) {
    return LocText::Get("guild.role." + std::string(role));
}

int GuildRole::GetRank(std::string_view role) {
    const auto* found = std::ranges::find(all, role);
    // For example, "member" is third and gets 2.
    return found == std::end(all) ? -1 : static_cast<int>(found - all);
}
