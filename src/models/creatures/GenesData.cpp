/*
 * Gathers creatures' genes and accessories from responses of the query service, in two maps by
 * creature id. Both FromGraphQL functions check the response and pass each creature to
 * AddCreature, which fills the maps. MergeOld then carries over what an earlier object knew, and
 * the getters look up ids given as numbers or as text.
 */
#include "models/creatures/GenesData.h"

#include "app/util/JsonUtil.h"
#include "engine/core/Reflect.h"
#include "engine/data/NumberText.h"
#include "models/StateModel.h"

REFLECT(AccessoryEquipmentsData) {
    FIELDS(hasMysticSuit, equipments);
}
REFLECT(GenesData) {
    FIELDS(vexos, equipmentInstances);
}

AccessoryEquipmentsData AccessoryEquipmentsData::FromJData(const Json& creature) {
    AccessoryEquipmentsData data;
    data.hasMysticSuit = JsonUtil::GetBool(creature, "hasMysticSuit");
    for (const Json& item : creature["equipment"].Items()) {
        data.equipments.push_back(item["attributes"]["key"].Text());
    }
    return data;
}

std::shared_ptr<GenesData> GenesData::FromGraphQLCustomVexos(const Json& answer) {
    if (!answer["data"].IsObject()) return nullptr;
    const auto genes = std::make_shared<GenesData>();
    // The request names its results vexo0, vexo1 and so on.
    for (int i = 0;; ++i) {
        const Json& creature = answer["data"]["vexo" + std::to_string(i)];
        // The first missing name ends the loop, so the numbers must have no gaps. An entry that is
        // there but isn't an object is skipped by AddCreature, and the ones after it are still
        // read.
        if (creature.IsAbsent()) return genes;
        genes->AddCreature(creature);
    }
}

std::shared_ptr<GenesData> GenesData::FromGraphQLSingleVexo(const Json& answer) {
    const Json& creature = answer["data"]["vexo"];
    if (!creature.IsObject()) return nullptr;
    const auto genes = std::make_shared<GenesData>();
    genes->AddCreature(creature);
    return genes;
}

void GenesData::AddCreature(const Json& creature) {
    if (!creature.IsObject()) return;
    const int id = JsonUtil::GetInt(creature, "id");
    // Genes that are already known are kept if the response has none.
    const std::string& genes = creature["newGenes"].Text();
    // No empty entry is stored, so MergeOld can still fill in the genes from the older data.
    if (!genes.empty()) vexos[id] = genes;
    // Stored even if the creature wears nothing, so that MergeOld doesn't bring back accessories
    // that were taken off.
    equipmentInstances[id] = AccessoryEquipmentsData::FromJData(creature);
}

static int ReadId(const std::string& id) {
    // Text that isn't a number becomes id 0, which is then looked up like any other.
    return NumberText::Parse<std::int32_t>(id).value_or(0);
}

std::string GenesData::GetVexoGenes(int id) const {
    const std::string* genes = vexos.Find(id);
    return genes ? *genes : "";
}
std::string GenesData::GetVexoGenes(const std::string& id) const {
    return GetVexoGenes(ReadId(id));
}
const AccessoryEquipmentsData* GenesData::GetVexoEquipments(const std::string& id) const {
    return GetVexoEquipments(ReadId(id));
}

std::optional<VexoData> GenesData::GetVexoData(int id) const {
    const std::string genes = GetVexoGenes(id);
    return genes.empty() ? std::nullopt : std::optional(VexoData::FromGenes(genes, id));
}

// The maps are merged separately, so a creature can end up with old genes and new accessories.
void GenesData::MergeOld(const GenesData& old) {
    StateModel::AddMissing(vexos, old.vexos);
    StateModel::AddMissing(equipmentInstances, old.equipmentInstances);
}
