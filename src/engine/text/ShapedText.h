#pragma once

#include "engine/text/FontSet.h"

#include <cstdint>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

/// A paragraph turned into glyphs, with all lengths as shares of the font size: it serves every size, colour
/// and width. TextLayout breaks and paints it.
struct ShapedText {
    struct Glyph {
        const Font* font;
        uint32_t index;
        int unit; ///< the 16-bit unit it belongs to; ascending
        float x;  ///< from that unit's left edge
        float y;  ///< above the base line
    };

    /// What there is to know of each 16-bit unit.
    struct Unit {
        float width;
        bool isStart; ///< of a character; other units have no width
        bool isBlank;
        bool mayBreak; ///< a line may end behind it
    };

    /// Where another face begins.
    struct FaceRun {
        int first;
        bool bold;
        bool italic;
    };

    std::vector<Glyph> glyphs;
    std::vector<Unit> units;

    /// Shapes the text, or finds it among those shaped lately. It holds no line breaks.
    static std::shared_ptr<const ShapedText> Get(const FontSet& fonts, std::u16string_view text,
                                                 std::span<const FaceRun> faces);
};

/// A part of a text between two line breaks, with its position in the text.
struct TextParagraph {
    std::shared_ptr<const ShapedText> shaped;
    int first = 0;

    /// The position of the line break behind it, or the end of the text.
    int End() const { return first + int(shaped->units.size()); }
};
