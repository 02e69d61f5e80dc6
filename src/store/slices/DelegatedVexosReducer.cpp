#include "store/slices/DelegatedVexosReducer.h"

#include "store/slices/LentVexos.h"

SLICE(DelegatedVexosReducer, GetDelegatedVexos);

DelegatedVexosReducer::Value DelegatedVexosReducer::Next(const Value& old, StoreAction& action) {
    const bool isPage = action.Is(StoreActionType::GetDelegatedVexos);
    return LentVexos::Complete(isPage ? LentVexos::Take(old, action) : old, &DelegatedVexo::id);
}
