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
    for (int i = 0; i < static_cast<int>(CharacterClass::none); ++i)
        options.push_back(fmt::format("<sprite name=cards/class/{}> {}",
                                      NameOf(static_cast<CharacterClass>(i)),
                                      LocText::Get("locid.class." + std::to_string(i))));
    classDropdown->SetOptions(std::move(options));
    classDropdown->onValueChanged.Set(this, &CardCollectionView::OnFillData);
    toggleLevel2->onValueChanged.Set(this, &CardCollectionView::OnFillData);
}

void CardCollectionView::OnBeforeShow(const Any&) {
    classDropdown->SetValueSilently(0);
    inputSearch->SetTextSilently("");
    toggleLevel2->SetValueSilently(false);
    OnFillData();
}

/// Whether the card's name or text has the words, in English or as the player reads them.
static bool Says(const AbilityCardInfo& card, const std::string& keyword) {
    const std::string key = "locid.card.name." + AbilityCardInfoDictionary::NormalizeCard(card.abilityId);
    const std::vector<std::string> texts = {card.cardName, card.description, LocText::Get(key, ""),
                                            CommonCard::BuildFinalDescription(card, 1)};
    return std::ranges::any_of(texts, [&](const std::string& text) {
        return Letters::Lower(text).find(keyword) != std::string::npos;
    });
}

void CardCollectionView::OnFillData() {
    const std::string keyword = Letters::Lower(std::string(Letters::Trim(inputSearch->GetText())));
    const int chosenClass = classDropdown->GetValue() - 1;
    std::vector<const AbilityCardInfo*> shown = Locator<AbilityCardInfoDictionary>::Instance()->GetAll();
    std::erase_if(shown, [&](const AbilityCardInfo* card) {
        if (!AbilityCardInfoDictionary::IsVexoCard(card->abilityId)) return true;
        // A search looks through everything.
        if (!keyword.empty()) return !Says(*card, keyword);
        if (AbilityCardInfoDictionary::IsLv2Card(card->abilityId) != toggleLevel2->GetValue()) return true;
        return chosenClass >= 0 && !card->abilityId.starts_with(
                                       std::string(NameOf(static_cast<CharacterClass>(chosenClass))) + "-");
    });
    std::ranges::sort(shown, {}, &AbilityCardInfo::abilityId);
    cards->Show<CardCell>(std::move(shown));
}
