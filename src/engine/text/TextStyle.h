#pragma once

#include "engine/core/Math.h"

class FontSet;

enum class TextAlign { Left, Center, Right, Justified };
enum class TextVerticalAlign { Top, Middle, Bottom };

/// What happens to text that its box can't hold. A first line is always shown.
enum class TextOverflow {
    Overflow, ///< it is shown all the same
    Truncate, ///< lines below the box are left out
    Ellipsis, ///< the same, and what is left ends in "…"; so does a single line that is too wide
};

/// How a text looks and fills its box. Lengths are units of whoever shows it: pixels, or metres in a world.
struct TextStyle {
    const FontSet* fonts = nullptr; ///< none: the client's usual ones
    float size = 14;
    bool bold = false;
    bool italic = false;
    bool underline = false;
    Color color;
    float outline = 0; ///< width of a rim around the letters
    Color outlineColor = {0, 0, 0, 1};

    TextAlign align = TextAlign::Left;
    TextVerticalAlign vertical = TextVerticalAlign::Top;
    bool alignByGeometry = false; ///< align what is painted instead of the letters' own space
    float lineSpacing = 1;
    bool wrap = true;
    TextOverflow overflow = TextOverflow::Overflow;
    int maxLines = 0; ///< 0: any number
    /// Takes the largest whole size from minSize to maxSize at which all fits the box, instead of `size`.
    bool bestFit = false;
    float minSize = 10;
    float maxSize = 40;

    bool markup = true;      ///< read tags, see Markup, and keys of texts; off for what somebody else wrote
    float pixelsPerUnit = 1; ///< how finely the letters are drawn; it changes no measure

    bool operator==(const TextStyle&) const = default;
};
