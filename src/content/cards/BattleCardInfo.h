#pragma once

#include "content/cards/AbilityCardData.h"

#include <memory>

/// A card in a battle. The server tells two numbers of it: the packed id says what it is and whose, the
/// unique id tells copies apart. All other numbers are the battle's to fill in.
class BattleCardInfo : public AbilityCardData {
public:
    using AbilityCardData::AbilityCardData;

    /// None when the packed id is no number.
    static std::shared_ptr<BattleCardInfo> FromPackedId(int fighterId, const std::string& uniqueId,
                                                        std::string_view packedId);

    /// Also the id of its ability.
    static std::string SpriteNameFromPackedId(int packedId);
    /// The number that the owner has in the battle, from 0 to 15.
    static int FighterIndexFromPackedId(int packedId) { return (packedId >> 8) & 15; }

    int team = 0; ///< 0 or 1.
};
