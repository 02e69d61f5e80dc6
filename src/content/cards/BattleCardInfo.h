#pragma once

#include "content/cards/AbilityCardData.h"

#include <memory>

/// A card in a battle. The server sends two numbers: the packed ID tells what it is and who owns it, the
/// unique ID distinguishes copies. The battle fills in all other values.
class BattleCardInfo : public AbilityCardData {
public:
    using AbilityCardData::AbilityCardData;

    /// Null if `packedId` isn't a number.
    static std::shared_ptr<BattleCardInfo> FromPackedId(int fighterId, const std::string& uniqueId,
                                                        std::string_view packedId);

    /// The name of the card's sprite, which is also the ID of its ability.
    static std::string SpriteNameFromPackedId(int packedId);
    /// The owner's number in the battle, from 0 to 15.
    static int FighterIndexFromPackedId(int packedId) { return (packedId >> 8) & 15; }

    int team = 0; ///< 0 or 1
};
