/*
 * Searches a flat list that mixes chests of all types, so an index identifies a chest only
 * together with its type.
 */
#include "models/economy/ChestListData.h"

#include "engine/core/Reflect.h"

#include <algorithm>

REFLECT(ChestData) {
    FIELDS(index, chestType, chestId, lockTime, canOpen);
    FIELD(lockedUntil).Key("locked_until");
}
REFLECT(ChestListData) {
    FIELDS(items);
}

const ChestData* ChestListData::Get(int index, std::string_view chestType) const {
    // The first match wins. The result points into `items` and can become invalid when that list
    // changes, whereas GetList returns copies.
    const auto found = std::ranges::find_if(
        items, [&](const ChestData& chest) { return chest.index == index && chest.chestType == chestType; });
    return found == items.end() ? nullptr : &*found;
}

std::vector<ChestData> ChestListData::GetList(std::string_view chestType) const {
    std::vector<ChestData> list;
    std::ranges::copy_if(items, std::back_inserter(list),
                         [&](const ChestData& chest) { return chest.chestType == chestType; });
    return list;
}
