#include "store/slices/GenesStateReducer.h"

#include "models/creatures/MyVexosData.h"

SLICE(GenesStateReducer, GetGenes);

static std::shared_ptr<GenesData> ReadRoster(const Json& answer) {
    MyVexosData page;
    if (!JsonRecord::Fill(page, answer)) return nullptr;
    const auto genes = std::make_shared<GenesData>();
    for (const VexoRecord& creature : page.items) genes->vexos[creature.id] = creature.genes512;
    return genes;
}

static std::shared_ptr<GenesData> ReadAnswer(const StoreAction& action) {
    switch (static_cast<StoreActionType>(action.actionType)) {
    case StoreActionType::GetVexosGenes:
        return GenesData::FromGraphQLCustomVexos(action.answer);
    case StoreActionType::GetGraphQLVexo:
        return GenesData::FromGraphQLSingleVexo(action.answer);
    case StoreActionType::GetMyVexos:
        return ReadRoster(action.answer);
    default:
        return nullptr;
    }
}

GenesStateReducer::Value GenesStateReducer::Next(const Value& old, StoreAction& action) {
    const auto next = ReadAnswer(action);
    if (!next) return old;
    next->MergeOld(*old);
    return next;
}
