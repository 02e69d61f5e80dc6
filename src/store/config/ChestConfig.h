/*
 * Lists the possible rewards of the chests in flat rows. A chest can have several rows:
 * coloseum_chest has two, so a search that stops at the first match would miss the second.
 */
#pragma once

#include "models/economy/ChestId.h"
#include "models/economy/RewardAmountRange.h"

#include <string>
#include <vector>

/// The rewards that each chest can contain
struct ChestConfig {
    struct Entry {
        std::string chestType;
        ChestId chestId = ChestId::wood_chest;
        std::vector<RewardAmountRange> rewards;
    };

    // The two numbers are the range of the amount: copper_chest has 8 to 16 gold, while 1 and 1
    // fix the amount.
    std::vector<Entry> rewards = {
        {"gold-chest", ChestId::wood_chest, {{"currency", "gold", 3, 6}}},
        {"gold-chest", ChestId::copper_chest, {{"currency", "gold", 8, 16}}},
        {"gold-chest", ChestId::silver_chest, {{"currency", "gold", 20, 40}}},
        {"gold-chest", ChestId::gold_chest, {{"currency", "gold", 48, 96}}},
        {"gold-chest", ChestId::mystic_chest, {{"currency", "gold", 128, 256}}},
        {"coloseum-chest", ChestId::coloseum_chest, {{"artifact", "bug", 1, 1}}},
        {"coloseum-chest", ChestId::coloseum_chest, {{"artifact", "bonus-spin", 1, 1}}},
    };
};
