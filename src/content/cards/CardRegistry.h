#pragma once

#include "content/cards/BattleCardInfo.h"

#include <memory>
#include <string>
#include <unordered_map>

/// All cards: a default card for each ability, which lists show, and the cards of the current battle.
/// Available as Locator<CardRegistry>.
class CardRegistry {
public:
    /// Null for an unknown ability.
    std::shared_ptr<const AbilityCardData> GetDefaultCard(const std::string& abilityId);

    // The cards of a battle are found by their unique IDs. Each battle reuses the same IDs, so the cards of
    // the previous one have to be cleared before it begins.
    void ClearBattleCards() { battleCards.clear(); }
    /// If the unique ID is already registered, returns the existing card. Null if `packedId` isn't a number.
    std::shared_ptr<BattleCardInfo> RegisterCard(int fighterId, const std::string& packedId,
                                                 const std::string& uniqueId);
    std::shared_ptr<BattleCardInfo> GetByUniqueId(const std::string& uniqueId) const;
    /// The packed ID; empty for an unknown card.
    std::string GetEncodedCardId(const std::string& uniqueId) const;

private:
    struct BattleCard {
        std::string packedId;
        std::shared_ptr<BattleCardInfo> card;
    };

    std::unordered_map<std::string, std::shared_ptr<const AbilityCardData>> defaultCards;
    std::unordered_map<std::string, BattleCard> battleCards;
};
