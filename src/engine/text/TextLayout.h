#pragma once

#include "engine/core/Math.h"
#include "engine/text/Markup.h"
#include "engine/text/TextLines.h"
#include "engine/text/TextStyle.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

struct ShapedText;
struct TextParagraph;

/// A rectangle to paint with a part of an atlas page. Its position is relative to the box's
/// lower left corner.
struct TextQuad {
    Rect place;
    Vec2 uvMin; ///< texture coordinates at the lower left corner
    Vec2 uvMax; ///< texture coordinates at the upper right corner
    Color color;
};

/// Quads of one page of GlyphAtlas::Main.
struct TextBatch {
    int page = 0;
    std::vector<TextQuad> quads;
};

/// A square space that the text leaves for a picture.
struct TextSprite {
    std::string_view name;
    Rect place;
    Color color;
};

/// Lays out a text in a box, for anything that shows text. Setting and arranging the same
/// again costs nothing:
///
///     layout.Set(text, style);
///     Vec2 wanted = layout.PreferredSize();      // for layout groups
///     layout.Arrange(rect.Size());               // before painting
///     for (const TextBatch& batch : layout.Batches()) ...
///
/// Glyphs are on whole pixels if the box's corner is.
class TextLayout {
public:
    TextLayout();
    ~TextLayout();
    TextLayout(TextLayout&&) noexcept;
    TextLayout& operator=(TextLayout&&) noexcept;

    void Set(std::string_view text, const TextStyle& style);

    /// The size of the whole text if lines may have this width; 0 means unlimited. Ignores maxLines and
    /// overflow, and uses `size` even for best fit.
    Vec2 PreferredSize(float width = 0) const;

    /// Breaks and places the lines. Call this again after GlyphAtlas::onRebuilt.
    void Arrange(Vec2 box);

    // Results of Arrange:
    /// Paint them in this order. A batch may be empty.
    std::span<const TextBatch> Batches() const { return {batches.data(), usedBatches}; }
    std::span<const TextSprite> Sprites() const { return sprites; }
    const TextLines& Lines() const { return lines; }
    /// The id of the link at a point; empty if there is none.
    std::string_view LinkAt(Vec2 point) const;
    /// The font size that was used.
    float Size() const { return size; }
    /// Whether a part of the text was left out.
    bool IsCut() const { return cut; }
    /// The plain text. Positions count its 16-bit units.
    const std::u16string& Text() const { return markup.Text(); }

private:
    friend class TextPainter;

    struct Extent {
        Vec2 size;
        int lines = 0;
        bool cutsWords = false;
    };
    const FontSet& Fonts() const;
    void Shape();
    Extent Measure(float fontSize, float width) const;
    float BestSize() const;
    void BreakLines();
    void AddEllipsis(TextLine& line);
    const ShapedText& GetEllipsis() const;
    void PlaceLines();
    void PlaceCharacters(TextLine& line);
    /// How a justified line is widened: each gap before `end` grows by `extraWidth`.
    struct Gaps {
        float extraWidth = 0;
        int end = 0;
    };
    Gaps FindGaps(const TextLine& line, const TextParagraph& text) const;
    void AlignInk();
    void PlaceSprites();

    const TextParagraph& ParagraphOf(int index) const;
    const Markup::Run& RunOf(int index) const;

    std::string source;
    TextStyle style;
    std::string language;
    Markup markup;
    std::vector<TextParagraph> paragraphs;

    Vec2 box;
    int generation = -1; ///< the atlas's generation when the lines were arranged; -1 to arrange them again
    float size = 0;
    bool cut = false;
    TextLines lines;
    std::vector<TextBatch> batches;
    size_t usedBatches = 0;
    std::vector<TextSprite> sprites;
};
