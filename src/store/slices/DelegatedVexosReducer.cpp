/*
 * Passes list pages to LentVexos::TakePage and then, whatever the action was, fills in genes that
 * have become known since.
 */
#include "store/slices/DelegatedVexosReducer.h"

#include "store/slices/LentVexos.h"

SLICE(DelegatedVexosReducer, GetDelegatedVexos);

DelegatedVexosReducer::Value DelegatedVexosReducer::Next(const Value& old, StoreAction& action) {
    const bool isPage = action.Is(StoreActionType::GetDelegatedVexos);
    const Value next = isPage ? LentVexos::TakePage(old, action) : old;
    return LentVexos::AddKnownGenes(next, &DelegatedVexo::id);
}
