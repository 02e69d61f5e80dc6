/*
 * Reads the chimeras from a JSON table into a map by code, and finds them there. The constructor
 * fills the map once, with Read converting one item at a time, and GetById then hands out pointers
 * into it, which are valid only as long as the dictionary.
 */
#include "models/creatures/ChimeraData.h"

#include "app/util/JsonUtil.h"

#include <fmt/format.h>

static ChimeraData Read(const Json& item) {
    ChimeraData data;
    data.kind = JsonUtil::GetString(item, "kind");
    data.code = JsonUtil::GetString(item, "id");
    // The first alias names the figure; without one, the model does.
    const Json& alias = item["alias"][std::size_t(0)];
    data.aliasName = alias.IsAbsent() ? JsonUtil::GetString(item, "model") : alias.Text();
    data.description = JsonUtil::GetString(item, "description");
    data.skillMask = JsonUtil::GetInt(item, "skillMask");
    data.hp = JsonUtil::GetInt(item, "baseHP");
    data.speed = JsonUtil::GetInt(item, "baseSpeed");
    data.skill = JsonUtil::GetInt(item, "baseSkill");
    data.morale = JsonUtil::GetInt(item, "baseMorale");
    data.exp = JsonUtil::GetFloat(item, "baseEXP");
    return data;
}

std::string ChimeraData::GetChimeraId(int, int modelId) {
    // Models count from 0 but codes from 1, so modelId 2 gives "slime-s3".
    return fmt::format("slime-s{}", modelId + 1);
}

ChimeraDataDictionary::ChimeraDataDictionary(std::string_view table) {
    const Json config = Json::Parse(table);
    for (const Json& item : config["items"].Items()) {
        if (JsonUtil::GetString(item, "model").empty()) continue;
        ChimeraData data = Read(item);
        const std::string id = data.code;
        // If two items have the same id, the later one replaces the earlier.
        chimeraDatas[id] = std::move(data);
    }
}

const ChimeraData* ChimeraDataDictionary::GetById(const std::string& id) const {
    if (const ChimeraData* found = chimeraDatas.Find(id)) return found;
    return chimeraDatas.IsEmpty() ? nullptr : &chimeraDatas.begin()->second;
}
