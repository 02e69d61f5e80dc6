/*
 * Fills a list entry from a card id: the dictionary turns the id into an AbilityCardInfo, which
 * supplies the numbers, description, art and icon. If there is no dictionary or it doesn't know
 * the id, the labels get empty texts and both images the empty sprite, so nothing of an earlier
 * card stays in the entry.
 */
#include "ui/cards/CardPartEntry.h"

#include "app/kit/Locator.h"
#include "content/cards/AbilityCardInfoDictionary.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "models/creatures/PartData.h"
#include "ui/cards/CardFace.h"
#include "ui/cards/CommonCard.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"
#include "ui/loading/SpriteSheetUtil.h"
#include "ui/widgets/triggers/IResponsive.h"

REFLECT(CardPartEntry, Component) {
    FIELDS(cardSmallImage, cardIconImage, energyText, attackText, defenseText, descriptionText);
}

void CardPartEntry::SetInfo(const PartData& part) {
    SetInfo(part.GetAbilityId());
}

void CardPartEntry::SetInfo(const std::string& cardId) {
    auto* cards = Locator<AbilityCardInfoDictionary>::Instance();
    const AbilityCardInfo* info = cards ? cards->GetCardInfo(cardId) : nullptr;
    energyText->SetText(info ? std::to_string(info->defaultEnergy) : "");
    attackText->SetText(info ? std::to_string(info->defaultAttack) : "");
    defenseText->SetText(info ? std::to_string(info->defaultDefense) : "");
    constexpr int level = 1;
    descriptionText->SetText(info ? CommonCard::BuildFinalDescription(*info, level) : "");

    const auto& empty = UIHelper::Assets().emptySprite;
    constexpr bool isSmall = true;
    const auto art = info ? CardFace(*info).FindArt(isSmall) : nullptr;
    // A known card can lack small art, so the fallback depends on `art` and not on `info`.
    cardSmallImage->SetSprite(art ? art : empty);
    if (info) {
        SpriteSheetUtil::SetUISprite(cardIconImage, "effect-icon/" + info->iconId + "-stroke");
    } else {
        cardIconImage->SetSprite(empty);
    }
    // Comes last, so that the elements refresh with the new texts and sprites already set.
    for (IResponsive* element : GetComponentsInChildren<IResponsive>()) element->Refresh();
}
