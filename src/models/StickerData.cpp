#include "models/StickerData.h"

#include "content/localization/LocText.h"
#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/core/Reflect.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"

#include <algorithm>

REFLECT(StickerData) {
    FIELDS(name, condition);
}

std::shared_ptr<const Sprite> StickerData::GetSprite() const {
    return UIHelper::Assets().localSpriteSheet->GetSprite("sticker", GetUuid());
}

std::string StickerData::GetTrigger() const {
    std::string key = "locid.sticker.condition." + condition;
    std::ranges::replace(key, '_', '-');
    return LocText::Get(key);
}
