/*
 * Turns a part's name key, class and type into a translated label, a background colour and the
 * path of an icon.
 */
#include "ui/cards/CommonPartEntry.h"

#include "app/constants/GameColors.h"
#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"
#include "localization/LocalizedText.h"
#include "models/creatures/PartData.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"
#include "ui/loading/SpriteSheetUtil.h"

REFLECT(CommonPartEntry, Component) {
    FIELDS(bg, icon, nameText);
    OPTIONAL(bgDecoord);
}

void CommonPartEntry::SetInfo(const PartData& part) {
    // Set before the localization, so that the fallback already belongs to this part.
    nameText->fallback = part.GetNameKey();
    nameText->SetLocalization(part.GetNameKey());
    bg->SetColor(GameColors::GetColor(part.characterClass));
    SpriteSheetUtil::SetUISprite(icon,
                                 fmt::format("part-icon/{}-{}", NameOf(part.characterClass), part.type));
    if (!bgDecoord) return;
    const auto sign = UIHelper::Assets().GetClass(part.characterClass);
    bgDecoord->SetSprite(sign);
    // A class without a symbol disables the image, so an entry that is filled again doesn't show
    // the previous symbol.
    bgDecoord->SetEnabled(sign != nullptr);
}
