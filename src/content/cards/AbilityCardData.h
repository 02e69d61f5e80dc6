#pragma once

#include "content/cards/ICardInfo.h"

#include <array>
#include <string_view>

struct AbilityCardInfo;

/// A card that lets a creature do what one of its parts can.
struct AbilityCardData : ICardInfo {
    // The words of which ids such as "beast-horn-02" are made. Battle servers call them by their places.
    static constexpr std::array<std::string_view, 6> Classes = {"beast", "bug",     "bird",
                                                                "plant", "aquatic", "reptile"};
    static constexpr std::array<std::string_view, 4> Parts = {"mouth", "horn", "back", "tail"};

    /// The id of the ability tells the card's class and part, and is its sprite.
    AbilityCardData(std::string uniqueId, std::string vexoId, const std::string& abilityId);

    /// Lets the card say what is known of its ability. With none it says nothing any more.
    void LinkAbilityCardInfo(const AbilityCardInfo* info);

    const AbilityCardInfo* baseAbilityCardInfo = nullptr;
    int abilityIndex = 0; ///< Among those of the creature.
    int fighterLevel = 0; ///< The creature's.
    int attackStats = 0;
    int defenseStats = 0;
    std::string partType; ///< "horn"
    int partValue = 0;    ///< The number of the part in its class.
};
