#include "store/slices/GuildVexosStateReducer.h"

#include "app/util/JsonUtil.h"
#include "store/slices/LentVexos.h"

SLICE(GuildVexosStateReducer, GetGuildVexos);

using Value = GuildVexosStateReducer::Value;

/// The creatures that were lent, borrowed or taken back.
static Value Change(const Value& old, const StoreAction& action) {
    const auto next = std::make_shared<GuildVexosData>();
    for (const Json& item : action.answer["items"].Items()) {
        const auto vexo = ReadOver(old->Get(JsonUtil::GetInt(item, "fighterID")), item);
        if (vexo) next->items.push_back(*vexo);
    }
    next->MergeOld(*old);
    next->updatedAt = Date::Now();
    return next;
}

static Value Take(const Value& old, const StoreAction& action) {
    if (LentVexos::EndsMembership(action)) return std::make_shared<GuildVexosData>();
    switch (static_cast<StoreActionType>(action.actionType)) {
    case StoreActionType::Guild_GetAllVexos:
        return LentVexos::Take(old, action);
    case StoreActionType::Guild_LendVexos:
    case StoreActionType::Guild_StopLendVexos:
    case StoreActionType::Guild_BorrowVexo:
        return Change(old, action);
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
