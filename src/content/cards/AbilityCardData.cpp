/*
 * Splits an ability ID into class, part and number to fill in a card, whose texts come later from
 * a linked AbilityCardInfo.
 */
#include "content/cards/AbilityCardData.h"

#include "content/cards/AbilityCardInfoDictionary.h"

#include <algorithm>

/// The position of a word in the list, starting at 1; 0 if it isn't there.
static int NumberOf(std::string_view word, const auto& words) {
    const auto found = std::ranges::find(words, word);
    return found == words.end() ? 0 : static_cast<int>(found - words.begin()) + 1;
}

AbilityCardData::AbilityCardData(std::string uniqueId, std::string vexoId, const std::string& abilityId) {
    this->uniqueId = std::move(uniqueId);
    this->vexoId = std::move(vexoId);
    cardSprite = abilityId;
    // "beast-horn-02" gives class 1, part 2 and value 2. An ID without three parts gives
    // NoneAbility, part 0 and value 0. The casts below need enums whose values follow the order of
    // the word lists, starting at 1.
    const AbilityCardId id = AbilityCardId::Parse(abilityId).value_or(AbilityCardId());
    const int classNumber = NumberOf(id.partClass, Classes); // 1 for the first class, 0 if unknown
    cardClass = classNumber == 0 ? CardClass::NoneAbility : static_cast<CardClass>(classNumber);
    cardPart = static_cast<CardPart>(NumberOf(id.partType, Parts));
    partType = id.partType;
    partValue = id.number.value_or(0);
}

void AbilityCardData::LinkAbilityCardInfo(const AbilityCardInfo* info) {
    static const AbilityCardInfo none;
    // Only the pointer is kept, so the info must outlive the card.
    baseAbilityCardInfo = info;
    const AbilityCardInfo& text = info ? *info : none;
    cardName = text.cardName;
    cardSymbol = text.iconId;
    cardDescription = text.description;
}
