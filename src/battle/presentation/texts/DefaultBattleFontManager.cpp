/*
 * Finds a font by position or by name in `defaultFonts`. The search by name takes the first match
 * and hands a miss to the search by index, which alone deals with the fallback and the empty list.
 */
#include "battle/presentation/texts/DefaultBattleFontManager.h"

#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"

#include <algorithm>

REFLECT(BattleFontMaterialContain) {
    FIELDS(name, font, stroke, rim, rimColor, rimColorOfLight);
}
REFLECT(DefaultBattleFontManager, Component) {
    FIELDS(defaultFonts);
}

const BattleFontMaterialContain* DefaultBattleFontManager::GetFont(int index) const {
    if (defaultFonts.empty()) return nullptr;
    const bool isKnown = index >= 0 && index < std::ssize(defaultFonts);
    // Points into the vector, so it's valid only until the list changes. Of three fonts, index 2
    // gives the last, while -1 and 3 give the first.
    return &defaultFonts[isKnown ? static_cast<std::size_t>(index) : 0];
}

const BattleFontMaterialContain* DefaultBattleFontManager::GetFont(std::string_view name) const {
    const auto found = std::ranges::find_if(
        defaultFonts, [&](const auto& font) { return Letters::EqualIgnoringCase(font.name, name); });
    return found == defaultFonts.end() ? GetFont(0) : &*found;
}
