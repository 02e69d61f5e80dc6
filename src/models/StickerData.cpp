#include "models/StickerData.h"

#include "content/localization/LocText.h"
#include "engine/core/Reflect.h"

#include <algorithm>

REFLECT(StickerData) {
    FIELDS(name, condition);
}

std::string StickerData::GetTrigger() const {
    std::string key = "locid.sticker.condition." + condition;
    std::ranges::replace(key, '_', '-');
    return LocText::Get(key);
}
