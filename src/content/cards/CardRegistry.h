#pragma once

#include "content/cards/BattleCardInfo.h"

#include <memory>
#include <string>
#include <unordered_map>

/// The cards that the client knows: one for each ability, as lists show it, and those of the battle that is
/// being played. Found as Locator<CardRegistry>.
class CardRegistry {
public:
    /// None for an unknown ability.
    std::shared_ptr<const AbilityCardData> GetDefaultCard(const std::string& abilityId);

    // The cards of a battle are known by their unique ids. Each battle counts them anew, so whoever begins
    // one forgets the last one's cards first.
    void ClearBattleCards() { battleCards.clear(); }
    /// The card as it was registered first. None when its packed id is no number.
    std::shared_ptr<BattleCardInfo> RegisterCard(int fighterId, const std::string& packedId,
                                                 const std::string& uniqueId);
    std::shared_ptr<BattleCardInfo> GetByUniqueId(const std::string& uniqueId) const;
    /// The packed id; empty for an unknown card.
    std::string GetEncodedCardId(const std::string& uniqueId) const;

private:
    struct BattleCard {
        std::string packedId;
        std::shared_ptr<BattleCardInfo> card;
    };

    std::unordered_map<std::string, std::shared_ptr<const AbilityCardData>> defaultCards;
    std::unordered_map<std::string, BattleCard> battleCards;
};
