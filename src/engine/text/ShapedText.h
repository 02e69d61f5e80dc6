#pragma once

#include "engine/text/FontSet.h"

#include <cstdint>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

/// A paragraph converted to glyphs. All lengths are fractions of the font size, so it works for every size,
/// colour and width. TextLayout breaks it into lines and paints it.
struct ShapedText {
    struct Glyph {
        const Font* font;
        uint32_t index;
        int unit; ///< the 16-bit unit to which it belongs; ascending
        float x;  ///< distance from that unit's left edge
        float y;  ///< height above the baseline
    };

    /// The properties of a 16-bit unit.
    struct Unit {
        float width;
        bool isStart; ///< whether a character starts here; other units have no width
        bool isBlank;
        bool mayBreak; ///< whether a line may end after it
    };

    /// The start of a part with another face.
    struct FaceRun {
        int first;
        bool bold;
        bool italic;
    };

    std::vector<Glyph> glyphs;
    std::vector<Unit> units;

    /// Shapes a text, which mustn't contain line breaks, or returns it from a cache.
    static std::shared_ptr<const ShapedText> Get(const FontSet& fonts, std::u16string_view text,
                                                 std::span<const FaceRun> faces);
};

/// The part of a text between two line breaks, and its position in the text.
struct TextParagraph {
    std::shared_ptr<const ShapedText> shaped;
    int first = 0;

    /// The position of the next line break, or the end of the text.
    int End() const { return first + int(shaped->units.size()); }
};
