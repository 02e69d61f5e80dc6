#pragma once

#include "engine/data/Date.h"
#include "models/ResponseData.h"
#include "models/economy/ChestId.h"

#include <string>
#include <string_view>
#include <vector>

namespace ChestType {
inline constexpr const char* gold = "gold-chest";
inline constexpr const char* coloseum = "coloseum-chest";
} // namespace ChestType

/// A chest that waits to be opened.
struct ChestData {
    int index = 0; ///< its slot among those of its type
    std::string chestType;
    ChestId chestId = ChestId::wood_chest;
    std::string lockTime;
    Date lockedUntil = Date::Now();
    bool canOpen = false;
};

class ChestListData : public ResponseData {
public:
    std::string_view GetName() const override { return "ChestListData"; }

    std::vector<ChestData> items;

    /// Null for an empty slot.
    const ChestData* Get(int index, std::string_view chestType) const;
    std::vector<ChestData> GetList(std::string_view chestType) const;
};
