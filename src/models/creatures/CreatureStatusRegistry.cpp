/*
 * Maps creature ids to their status in one map that the whole program shares.
 */
#include "models/creatures/CreatureStatusRegistry.h"

#include <map>

namespace CreatureStatusRegistry {

static std::map<std::string, CreatureStatus> vexoStatus;

void SetStatus(const std::string& id, CreatureStatus status) {
    vexoStatus[id] = status;
}

void SetStatuses(const std::vector<std::string>& ids, CreatureStatus status) {
    for (const std::string& id : ids) SetStatus(id, status);
}

void ReplaceStatus(CreatureStatus from, CreatureStatus to) {
    for (auto& [id, status] : vexoStatus)
        if (status == from) status = to;
}

void ClearStatuses() {
    // Normal entries must go before SecondChance is lowered, or both would vanish at once. With A
    // Normal, B SecondChance and C Locked, the first call removes A and makes B Normal; the second
    // removes B.
    std::erase_if(vexoStatus, [](const auto& entry) { return entry.second == CreatureStatus::Normal; });
    ReplaceStatus(CreatureStatus::SecondChance, CreatureStatus::Normal);
}

std::vector<std::string> GetCreatureIds() {
    std::vector<std::string> ids;
    for (const auto& [id, status] : vexoStatus) ids.push_back(id);
    return ids;
}

} // namespace CreatureStatusRegistry
