#pragma once

#include "engine/core/Math.h"

class FontSet;

enum class TextAlign { Left, Center, Right, Justified };
enum class TextVerticalAlign { Top, Middle, Bottom };

/// What happens to text that doesn't fit into its box. The first line is always shown.
enum class TextOverflow {
    Overflow, ///< all text is shown
    Truncate, ///< lines below the box are left out
    Ellipsis, ///< likewise, but lines that are cut or too wide end in "…"
};

/// How a text looks and fills its box. Lengths are in the units of the component that shows the text.
struct TextStyle {
    const FontSet* fonts = nullptr; ///< null for the client's default fonts
    float size = 14;
    bool bold = false;
    bool italic = false;
    bool underline = false;
    Color color;
    float outline = 0; ///< width of an outline around the letters
    Color outlineColor = {0, 0, 0, 1};

    TextAlign align = TextAlign::Left;
    TextVerticalAlign vertical = TextVerticalAlign::Top;
    bool alignByGeometry = false; ///< aligns the painted area, without empty space around letters
    float lineSpacing = 1;
    bool wrap = true;
    TextOverflow overflow = TextOverflow::Overflow;
    int maxLines = 0; ///< 0 for any number
    /// Ignores `size` and uses the largest size from minSize to maxSize, in steps of a pixel, at which the
    /// text fits its box.
    bool bestFit = false;
    float minSize = 10;
    float maxSize = 40;

    bool markup = true;      ///< reads tags (see Markup) and text keys; off for texts that players write
    float pixelsPerUnit = 1; ///< resolution of the letters; sizes don't depend on it, except for bestFit

    bool operator==(const TextStyle&) const = default;
};
