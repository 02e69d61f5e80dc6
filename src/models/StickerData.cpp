/*
 * Builds the localization key for a sticker's condition.
 */
#include "models/StickerData.h"

#include "engine/core/Reflect.h"
#include "localization/LocText.h"

#include <algorithm>

REFLECT(StickerData) {
    FIELDS(name, condition);
}

std::string StickerData::GetConditionText() const {
    std::string key = "locid.sticker.condition." + condition;
    // Keys use hyphens: "first_blood" gives "locid.sticker.condition.first-blood".
    std::ranges::replace(key, '_', '-');
    return LocText::Get(key);
}
