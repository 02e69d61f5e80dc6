/*
 * Lists the cards that match the class, level and search inputs. The handlers are connected once
 * on creation; each opening resets the inputs and fills the list. Each fill starts again from the
 * whole dictionary, so no state is kept between searches.
 */
#include "roster/CardCollectionView.h"

#include "app/constants/CharacterClass.h"
#include "app/kit/Locator.h"
#include "content/cards/AbilityCardInfoDictionary.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "localization/LocText.h"
#include "roster/CardCell.h"
#include "ui/cards/CommonCard.h"
#include "ui/loading/EntryList.h"

#include <algorithm>

REFLECT(CardCollectionView, BaseUIView) {
    FIELDS(classDropdown, toggleLevel2, inputSearch, cards);
    METHODS(OnFillData);
}

void CardCollectionView::OnCreated() {
    static constexpr LocText::Text all{"locid.class.all", "All classes"};
    std::vector<std::string> options = {all()};
    // Relies on `none` following the last real class. Because "All classes" comes first, class i
    // is option i + 1.
    for (int i = 0; i < static_cast<int>(CharacterClass::none); ++i)
        options.push_back(fmt::format("<sprite name=cards/class/{}> {}",
                                      NameOf(static_cast<CharacterClass>(i)),
                                      LocText::Get("locid.class." + std::to_string(i))));
    classDropdown->SetOptions(std::move(options));
    classDropdown->onValueChanged.Set(this, &CardCollectionView::OnFillData);
    toggleLevel2->onValueChanged.Set(this, &CardCollectionView::OnFillData);
}

void CardCollectionView::OnBeforeShow(const Any&) {
    // The silent setters keep the handlers from filling the list for each reset input; one call at
    // the end does it.
    classDropdown->SetValueSilently(0);
    inputSearch->SetTextSilently("");
    toggleLevel2->SetValueSilently(false);
    OnFillData();
}

/// Whether the card's name or description contains the keyword, in English or in the player's language.
static bool HasWords(const AbilityCardInfo& card, const std::string& keyword) {
    const std::string key = "locid.card.name." + AbilityCardInfoDictionary::NormalizeCard(card.abilityId);
    constexpr int level = 1; // as the cards are shown
    const std::vector<std::string> texts = {card.cardName, card.description, LocText::Get(key, ""),
                                            CommonCard::BuildFinalDescription(card, level)};
    // Expects the keyword in lower case, as only the texts are converted here. It is matched as
    // one piece, spaces included: "ice wall" doesn't find "wall of ice".
    return std::ranges::any_of(texts, [&](const std::string& text) {
        return Letters::Lower(text).find(keyword) != std::string::npos;
    });
}

void CardCollectionView::OnFillData() {
    const std::string keyword = Letters::Lower(std::string(Letters::Trim(inputSearch->GetText())));
    // Undoes the offset of the first option: option 0 gives -1, option 1 gives class 0.
    const int chosenClass = classDropdown->GetValue() - 1; // -1 for all classes
    std::string classPrefix;
    // The dash ends the class name, so a class whose name merely begins with the same letters
    // doesn't match. For all classes the prefix stays empty, which every ID starts with.
    if (chosenClass >= 0) classPrefix = std::string(NameOf(static_cast<CharacterClass>(chosenClass))) + "-";
    const auto isWanted = [&](const AbilityCardInfo* card) {
        if (!AbilityCardInfoDictionary::IsVexoCard(card->abilityId)) return false;
        // A search ignores the other filters.
        if (!keyword.empty()) return HasWords(*card, keyword);
        const bool isLevel2 = AbilityCardInfoDictionary::IsLv2Card(card->abilityId);
        // The toggle switches between the levels instead of adding one: when it's off, level 2
        // cards are left out.
        return isLevel2 == toggleLevel2->GetValue() && card->abilityId.starts_with(classPrefix);
    };
    std::vector<const AbilityCardInfo*> wanted;
    for (const AbilityCardInfo* card : Locator<AbilityCardInfoDictionary>::Instance()->GetAll()) {
        if (isWanted(card)) wanted.push_back(card);
    }
    std::ranges::sort(wanted, {}, &AbilityCardInfo::abilityId);
    cards->Show<CardCell>(std::move(wanted));
}
