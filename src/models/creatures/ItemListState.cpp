/*
 * Finds, ages and merges the creatures lent to the player, using the helpers of StateModel.
 */
#include "models/creatures/ItemListState.h"

#include "engine/core/Reflect.h"
#include "models/StateModel.h"

REFLECT(DelegatedVexo) {
    FIELDS(id, level, exp, genes, vexo);
}
REFLECT(ItemListState, PagedResponse) {
    FIELDS(items, updatedAt);
}

bool ItemListState::IsOutdated() const {
    return StateModel::IsOutdated(updatedAt, 60);
}

const DelegatedVexo* ItemListState::Get(int id) const {
    return StateModel::FindById(items, id);
}

void ItemListState::MergeOld(const ItemListState& old) {
    // updatedAt isn't merged, so creatures taken from `old` count as being as recent as the rest.
    StateModel::AddMissing(items, old.items);
}
