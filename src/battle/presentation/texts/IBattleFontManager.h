#pragma once

#include "engine/core/Math.h"

#include <string>
#include <string_view>

/// A font for texts over the battlefield, and what makes them stand out there. Widths are shares of the
/// text's size.
struct BattleFontMaterialContain {
    std::string name;
    std::string font; ///< the family; empty for the client's usual one
    float stroke = 0; ///< by which the letters are thicker than the font has them
    float rim = 0;
    Color rimColor;
    Color rimColorOfLight; ///< of texts in a light colour
};

/// The fonts of battle texts: Locator<IBattleFontManager>. Whoever asks for one that isn't there gets the
/// first, and none only when there are no fonts at all.
class IBattleFontManager {
public:
    virtual ~IBattleFontManager() = default;

    virtual const BattleFontMaterialContain* GetFont(int index = 0) const = 0;
    /// Whatever the case of its letters.
    virtual const BattleFontMaterialContain* GetFont(std::string_view name) const = 0;
};
