/*
 * Collects genes from four kinds of answers into one map by creature ID. ReadAnswer picks the
 * reader for the action, and Next merges the result with the old genes, so that an answer about a
 * few creatures doesn't drop the others. Other actions leave the slice as it is.
 */
#include "store/slices/GenesStateReducer.h"

#include "app/util/JsonUtil.h"

SLICE(GenesStateReducer, GetGenes);

/// Reads the genes of the player's creatures. MyVexosReducer reads the rest of the same answer.
static std::shared_ptr<GenesData> ReadRoster(const Json& answer) {
    // An empty list still gives an empty, non-null result, unlike in ReadOffers.
    if (!answer["items"].IsList()) return nullptr;
    const auto genes = std::make_shared<GenesData>();
    for (const Json& creature : answer["items"].Items()) {
        const std::string& text = creature["genes_512"].Text();
        // Creatures without gene text are skipped, so no empty entry is stored for them.
        if (!text.empty()) genes->vexos[JsonUtil::GetInt(creature, "id")] = text;
    }
    return genes;
}

/// Reads the genes of creatures that are for sale.
static std::shared_ptr<GenesData> ReadOffers(const Json& answer) {
    const auto genes = std::make_shared<GenesData>();
    for (const Json& creature : answer["data"]["vexos"]["results"].Items()) {
        const std::string& text = creature["newGenes"].Text();
        if (!text.empty()) genes->vexos[JsonUtil::GetInt(creature, "id")] = text;
    }
    // Null tells Next to keep the old value, rather than build a new one when no offer has genes.
    return genes->vexos.IsEmpty() ? nullptr : genes;
}

static std::shared_ptr<GenesData> ReadAnswer(const StoreAction& action) {
    switch (static_cast<StoreActionType>(action.actionType)) {
    case StoreActionType::GetVexosGenes:
        return GenesData::FromGraphQLCustomVexos(action.answer);
    case StoreActionType::GetGraphQLVexo:
        return GenesData::FromGraphQLSingleVexo(action.answer);
    case StoreActionType::GetMyVexos:
        return ReadRoster(action.answer);
    case StoreActionType::Market_Search:
        return ReadOffers(action.answer);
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
