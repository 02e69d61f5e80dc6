/*
 * Creates default cards on first demand and keeps the cards of the running battle by unique ID.
 * Both kinds are linked to their ability through FindAbility, which reads the dictionary published
 * here together with the registry.
 */
#include "content/cards/CardRegistry.h"

#include "app/kit/Locator.h"
#include "content/cards/AbilityCardInfoDictionary.h"
#include "engine/core/Scenes.h"

/// Creates the dictionary and the registry before the first scene, because any scene may need them.
static const Scenes::StartHook publish(Scenes::StartHook::BeforeFirstScene, [] {
    Locator<AbilityCardInfoDictionary>::Set(std::make_shared<AbilityCardInfoDictionary>());
    Locator<CardRegistry>::Set(std::make_shared<CardRegistry>());
});

// Null both for an unknown ability and while no dictionary is set.
static const AbilityCardInfo* FindAbility(const std::string& abilityId) {
    auto* abilities = Locator<AbilityCardInfoDictionary>::Instance();
    return abilities ? abilities->GetCardInfo(abilityId) : nullptr;
}

std::shared_ptr<const AbilityCardData> CardRegistry::GetDefaultCard(const std::string& abilityId) {
    const auto known = defaultCards.find(abilityId);
    if (known != defaultCards.end()) return known->second;
    const AbilityCardInfo* info = FindAbility(abilityId);
    if (!info) return nullptr;

    const auto card = std::make_shared<AbilityCardData>("default-" + abilityId, "default", abilityId);
    card->LinkAbilityCardInfo(info);
    card->attackStats = info->defaultAttack;
    card->defenseStats = info->defaultDefense;
    card->energy = info->defaultEnergy;
    card->fighterLevel = 1;
    // Only found abilities are stored, so an unknown ID is looked up again on the next call.
    return defaultCards[abilityId] = card;
}

std::shared_ptr<BattleCardInfo> CardRegistry::RegisterCard(int fighterId, const std::string& packedId,
                                                           const std::string& uniqueId) {
    // This check comes first, so an empty packed ID gives null even if the unique ID is already
    // registered.
    if (packedId.empty()) return nullptr;
    const auto [place, isNew] = battleCards.try_emplace(uniqueId, BattleCard{packedId, nullptr});
    auto& card = place->second.card;
    // If the packed ID isn't a number, the entry stays with a null card. GetEncodedCardId still
    // returns its text, and registering the same unique ID again doesn't parse anew.
    if (isNew) card = BattleCardInfo::FromPackedId(fighterId, uniqueId, packedId);
    if (isNew && card) card->LinkAbilityCardInfo(FindAbility(card->cardSprite));
    return card;
}

std::shared_ptr<BattleCardInfo> CardRegistry::GetByUniqueId(const std::string& uniqueId) const {
    const auto found = battleCards.find(uniqueId);
    return found == battleCards.end() ? nullptr : found->second.card;
}

std::string CardRegistry::GetEncodedCardId(const std::string& uniqueId) const {
    const auto found = battleCards.find(uniqueId);
    return found == battleCards.end() ? "" : found->second.packedId;
}
