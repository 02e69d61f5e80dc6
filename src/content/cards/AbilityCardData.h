#pragma once

#include "content/cards/ICardInfo.h"

#include <array>
#include <string_view>

struct AbilityCardInfo;

/// A card with an ability of one of the creature's parts.
struct AbilityCardData : ICardInfo {
    // The words in IDs such as "beast-horn-02". Battle servers refer to them by their index.
    static constexpr std::array<std::string_view, 6> Classes = {"beast", "bug",     "bird",
                                                                "plant", "aquatic", "reptile"};
    static constexpr std::array<std::string_view, 4> Parts = {"mouth", "horn", "back", "tail"};

    /// `abilityId` determines the card's class, its part and its sprite.
    AbilityCardData(std::string uniqueId, std::string vexoId, const std::string& abilityId);

    /// Sets the card's name, symbol and description from those of the ability. Null clears them.
    void LinkAbilityCardInfo(const AbilityCardInfo* info);

    const AbilityCardInfo* baseAbilityCardInfo = nullptr;
    int abilityIndex = 0; ///< the index among the creature's abilities
    int fighterLevel = 0; ///< the creature's level
    int attackStats = 0;
    int defenseStats = 0;
    std::string partType; ///< "horn"
    int partValue = 0;    ///< the number in "beast-horn-02"
};
