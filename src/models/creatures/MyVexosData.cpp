/*
 * Describes the fields of the player's creatures for reflection, and finds and merges creatures by
 * id.
 */
#include "models/creatures/MyVexosData.h"

#include "engine/core/Reflect.h"
#include "models/StateModel.h"

REFLECT(VexoRecord) {
    FIELDS(id, gxp);
    // This key and the next differ from the names of their fields.
    FIELD(ownerAddress).Key("owner_address");
    FIELD(genes512).Key("genes_512");
}
REFLECT(MyVexosData, PagedResponse) {
    FIELDS(items);
}

const VexoRecord* MyVexosData::FindById(int id) const {
    return StateModel::FindById(items, id);
}

void MyVexosData::MergeOld(const MyVexosData& other) {
    StateModel::AddMissing(items, other.items);
}
