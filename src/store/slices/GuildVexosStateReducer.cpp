#include "store/slices/GuildVexosStateReducer.h"

#include "store/slices/LentVexos.h"

SLICE(GuildVexosStateReducer, GetGuildVexos);

using Value = GuildVexosStateReducer::Value;

static Value Take(const Value& old, const StoreAction& action) {
    if (LentVexos::EndsMembership(action)) return std::make_shared<GuildVexosData>();
    switch (static_cast<StoreActionType>(action.actionType)) {
    case StoreActionType::Guild_GetAllVexos:
    case StoreActionType::Guild_LendVexos:
    case StoreActionType::Guild_StopLendVexos:
    case StoreActionType::Guild_BorrowVexo:
        return LentVexos::Take(old, action);
    case StoreActionType::Guild_MarkVexosDirty:
        GuildVexosStateReducer::isGuildVexosDirty = true;
        return old;
    default:
        return old;
    }
}

Value GuildVexosStateReducer::Next(const Value& old, StoreAction& action) {
    return LentVexos::Complete(Take(old, action), &GuildVexo::fighterID);
}
