#pragma once

#include "engine/core/Math.h"

#include <string>
#include <string_view>

/// A font for texts over the battlefield, with outlines that make them stand out. All widths are relative to
/// the font size.
struct BattleFontMaterialContain {
    std::string name;
    std::string font; ///< the font family; empty for the client's default
    float stroke = 0; ///< makes the letters thicker
    float rim = 0;
    Color rimColor;
    Color rimColorOfLight; ///< the rim's colour for bright texts
};

/// The fonts of battle texts. To use it, get Locator<IBattleFontManager>. If there's no such font, both
/// functions return the first one; null only if there are no fonts at all.
class IBattleFontManager {
public:
    virtual ~IBattleFontManager() = default;

    virtual const BattleFontMaterialContain* GetFont(int index = 0) const = 0;
    /// Ignores case.
    virtual const BattleFontMaterialContain* GetFont(std::string_view name) const = 0;
};
