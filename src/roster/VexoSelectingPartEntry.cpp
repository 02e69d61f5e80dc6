/*
 * Fills in one part's name, icon and card stats, hiding the whole element if there's no part and
 * only the stats if the part has no card.
 */
#include "roster/VexoSelectingPartEntry.h"

#include "app/kit/Locator.h"
#include "content/cards/AbilityCardInfoDictionary.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/creatures/PartData.h"
#include "ui/loading/SpriteSheetUtil.h"

REFLECT(VexoSelectingPartEntry, Component) {
    FIELDS(partNameText, energyText, attackText, defenseText, partIcon, root);
}

void VexoSelectingPartEntry::Show(const PartData* part) {
    GetObject()->SetActive(part);
    if (!part) return;
    partNameText->SetText(LocText::Get(part->GetNameKey(), part->name));
    SpriteSheetUtil::SetUISprite(partIcon,
                                 fmt::format("part-icon/{}-{}", NameOf(part->characterClass), part->type));
    const auto* card = Locator<AbilityCardInfoDictionary>::Instance()->GetCardInfo(part->GetAbilityId());
    // The name and icon are set before this check, so a part without a card still shows them. The
    // texts below keep their old values then, but they are hidden with `root`.
    root->SetActive(card);
    if (!card) return;
    energyText->SetText(std::to_string(card->defaultEnergy));
    attackText->SetText(std::to_string(card->defaultAttack));
    defenseText->SetText(std::to_string(card->defaultDefense));
}
