/*
 * Reads creature experience into a map by creature id and stamps each record with the time of
 * reading, so that records carried over by MergeOld still age by their own stamps in IsOutdated.
 */
#include "models/creatures/VexoGxpListData.h"

#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"
#include "models/StateModel.h"

REFLECT(VexoGxpData) {
    FIELD(vexoId).Key("vexo_id");
    FIELDS(level, xp);
    FIELD(xpToLevelUp).Key("xp_to_level_up");
    FIELD(isNextLevelAscend).Key("is_next_level_ascend");
    FIELD(remainXpVexoGameCap).Key("remain_xp_vexo_game_cap");
    FIELD(remainXpVexoCap).Key("remain_xp_vexo_cap");
    FIELDS(updatedAt);
}
REFLECT(VexoGxpListData) {
    FIELDS(entries);
}

bool VexoGxpData::IsOutdated() const {
    return StateModel::IsOutdated(updatedAt, 60);
}

std::shared_ptr<VexoGxpListData> VexoGxpListData::FromJson(const Json& answer) {
    const auto records = JsonRecord::Read<std::vector<VexoGxpData>>(answer["vexo_xp_list"]);
    if (!records) return nullptr;
    const auto list = std::make_shared<VexoGxpListData>();
    for (const VexoGxpData& record : *records) {
        // If the answer lists a creature twice, the last record wins.
        VexoGxpData& entry = list->entries[record.vexoId];
        entry = record;
        // Has to follow the copy, which would otherwise overwrite the stamp.
        entry.updatedAt = Date::Now();
    }
    return list;
}

void VexoGxpListData::MergeOld(const VexoGxpListData& old) {
    StateModel::AddMissing(entries, old.entries);
}
