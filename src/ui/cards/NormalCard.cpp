/*
 * Shows a card on a face that is the component itself: both entry points pass `*this` to CardFace,
 * and ShowBack switches the image of the back on or off. Each of them sets one of `cardInfo` and
 * `abilityCardInfo` and clears the other.
 */
#include "ui/cards/NormalCard.h"

#include "app/util/CommonExtensions.h"
#include "content/cards/AbilityCardData.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"
#include "ui/cards/CardFace.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"

REFLECT(NormalCard, CardLayout1) {
    FIELD(cardBack);
    OPTIONAL(objSelected);
    FIELD(onClicked);
}

void NormalCard::ForceAbilityInfo(const AbilityCardInfo& info) {
    cardInfo = nullptr;
    // Only the address is kept, so `info` must live as long as anyone may read it through
    // GetAbilityCardInfo.
    abilityCardInfo = &info;
    ShowBack(false);
    CardFace(info).ShowOn(*this);
}

void NormalCard::SetInfo(std::shared_ptr<const ICardInfo> card) {
    cardInfo = std::move(card);
    abilityCardInfo = nullptr;
    if (CardUtils::IsDummyCard(cardInfo.get()) || CardUtils::IsActionItemCard(cardInfo.get()))
        return ShowBack(true);
    const auto* ability = dynamic_cast<const AbilityCardData*>(cardInfo.get());
    if (!ability || !CardUtils::IsAbilityCard(ability)) return Log::Error("Unhandle this card");
    ShowBack(false);
    CardFace(*ability).ShowOn(*this);
}

void NormalCard::ShowBack(bool isShown) {
    if (isShown) cardBack->SetSprite(UIHelper::Assets().cardBackNormalSprite);
    cardBack->GetObject()->SetActive(isShown);
}

bool NormalCard::IsSelected() const {
    // The marker is optional in the layout; without it, the card never counts as selected.
    return objSelected && objSelected->IsActive();
}

void NormalCard::SetSelected(bool isSelected) {
    CommonExtensions::SetActive(objSelected, isSelected);
}
