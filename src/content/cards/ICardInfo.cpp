/*
 * Fills in the shared card fields for action items and sorts cards into dummies, abilities and
 * action items by their class.
 */
#include "content/cards/ICardInfo.h"

#include "engine/data/NumberText.h"

// Checking this card is enough, because the other one must have the same class. NoneAbility counts
// as a class here.
bool ICardInfo::IsChainCard(const ICardInfo& other) const {
    return CardUtils::IsAbilityCard(this) && other.cardClass == cardClass;
}

ActionItemCardData::ActionItemCardData(std::string uniqueId, std::string vexoId, std::string itemType,
                                       int itemValue)
    : itemType(std::move(itemType))
    , itemValue(itemValue) {
    // Copied before the next line moves the parameter away.
    cardName = uniqueId;
    this->uniqueId = std::move(uniqueId);
    this->vexoId = std::move(vexoId);
    cardClass = CardClass::ActionItem;
    if (this->itemType == "potion") cardPart = CardPart::ItemPotion;
    if (this->itemType == "reposition") cardPart = CardPart::ItemReposition;
    cardSprite = "action-" + this->itemType + "-" + NumberText::Pad(itemValue, 2);
}

bool CardUtils::IsDummyCard(const ICardInfo* card) {
    return !card || card->uniqueId.empty() || card->cardClass == CardClass::None;
}
// Relies on the order of CardClass: all ability classes must stay between BeastAbility and
// NoneAbility.
bool CardUtils::IsAbilityCard(const ICardInfo* card) {
    return card && card->cardClass >= CardClass::BeastAbility && card->cardClass <= CardClass::NoneAbility;
}
bool CardUtils::IsActionItemCard(const ICardInfo* card) {
    return card && card->cardClass == CardClass::ActionItem;
}
