/*
 * Decides whether a Vexo passes a filter: it must meet each criterion that isn't empty, and within
 * one criterion a single match is enough.
 */
#include "social/guild/vexos/GuildVexoFilterParams.h"

#include "engine/data/Letters.h"
#include "models/LoginData.h"
#include "store/GameServerAPI.h"

#include <algorithm>

bool GuildVexoFilterParams::Match(const VexoData& vexo) const {
    if (!classes.empty() && std::ranges::count(classes, vexo.characterClass) == 0) return false;
    if (collections.empty()) return true;
    const std::vector<std::string> own = vexo.GetCollections();
    return std::ranges::any_of(collections, [&](const std::string& wanted) {
        return std::ranges::any_of(
            own, [&](const std::string& one) { return Letters::EqualIgnoringCase(one, wanted); });
    });
}

bool GuildVexoFilterParams::Match(const GuildVexo& record) const {
    const auto me = GameServerAPI::Store()->GetLoginData();
    // The status is worked out for the current player, so the same record can pass for one member
    // and not for another.
    if (!statuses.empty() && std::ranges::count(statuses, record.GetUiStatus(*me)) == 0) return false;
    return Match(*record.vexo);
}
