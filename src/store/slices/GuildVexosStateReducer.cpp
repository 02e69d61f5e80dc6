/*
 * Maintains the guild's creature list. ApplyAction empties it when membership ends, takes list
 * pages, or merges changed creatures with the old list; Next then fills in genes that have become
 * known. Marking the list dirty sets only the static flag and leaves the list alone.
 */
#include "store/slices/GuildVexosStateReducer.h"

#include "app/util/JsonUtil.h"
#include "store/slices/LentVexos.h"

SLICE(GuildVexosStateReducer, GetGuildVexos);

using Value = GuildVexosStateReducer::Value;

/// Updates creatures that were lent, borrowed or returned.
static Value UpdateVexos(const Value& old, const StoreAction& action) {
    const auto next = std::make_shared<GuildVexosData>();
    for (const Json& item : action.answer["items"].Items()) {
        const auto vexo = ReadUpdated(old->Get(JsonUtil::GetInt(item, "fighterID")), item);
        if (vexo) next->items.push_back(*vexo);
    }
    // Only creatures from the answer were collected above; merging brings back the rest.
    next->MergeOld(*old);
    next->updatedAt = Date::Now();
    return next;
}

static Value ApplyAction(const Value& old, const StoreAction& action) {
    if (LentVexos::EndsMembership(action)) return std::make_shared<GuildVexosData>();
    switch (static_cast<StoreActionType>(action.actionType)) {
    case StoreActionType::Guild_GetAllVexos:
        return LentVexos::TakePage(old, action);
    case StoreActionType::Guild_LendVexos:
    case StoreActionType::Guild_StopLendVexos:
    case StoreActionType::Guild_BorrowVexo:
        return UpdateVexos(old, action);
    case StoreActionType::Guild_MarkVexosDirty:
        GuildVexosStateReducer::isGuildVexosDirty = true;
        return old;
    default:
        return old;
    }
}

Value GuildVexosStateReducer::Next(const Value& old, StoreAction& action) {
    // Genes are added last, so that creatures from a new page can get them in the same step.
    const Value next = ApplyAction(old, action);
    return LentVexos::AddKnownGenes(next, &GuildVexo::fighterID);
}
