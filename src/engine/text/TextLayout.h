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

/// A rectangle to paint with a part of an atlas page. Places count from the lower left corner of the box.
struct TextQuad {
    Rect place;
    Vec2 uvMin; ///< texture coordinates at the lower left corner
    Vec2 uvMax; ///< at the upper right one
    Color color;
};

/// Quads of one page of GlyphAtlas::Main.
struct TextBatch {
    int page = 0;
    std::vector<TextQuad> quads;
};

/// A place that the text keeps free for a picture, as wide as high.
struct TextSprite {
    std::string_view name;
    Rect place;
    Color color;
};

/// A text laid out in a box, for whatever shows text. Setting and arranging the same again costs nothing:
///
///     layout.Set(text, style);
///     Vec2 wanted = layout.PreferredSize();      // for layout groups
///     layout.Arrange(rect.Size());               // before painting
///     for (const TextBatch& batch : layout.Batches()) ...
///
/// Glyphs lie on whole pixels as long as the box's corner does.
class TextLayout {
public:
    TextLayout();
    ~TextLayout();
    TextLayout(TextLayout&&) noexcept;
    TextLayout& operator=(TextLayout&&) noexcept;

    void Set(std::string_view text, const TextStyle& style);

    /// The room that the whole text takes when lines may be that wide; 0 means without limit. It heeds
    /// neither maxLines nor overflow, and uses `size` also for best fit.
    Vec2 PreferredSize(float width = 0) const;

    /// Breaks and places the lines. Again after GlyphAtlas::onRebuilt.
    void Arrange(Vec2 box);

    // What Arrange made.
    /// To be painted in this order; a batch may be empty.
    std::span<const TextBatch> Batches() const { return {batches.data(), usedBatches}; }
    std::span<const TextSprite> Sprites() const { return sprites; }
    const TextLines& Lines() const { return lines; }
    /// The id of the link under a point, empty when there is none.
    std::string_view LinkAt(Vec2 point) const;
    /// The font size that was used.
    float Size() const { return size; }
    /// Whether something was left out.
    bool IsCut() const { return cut; }
    /// The plain text, in whose 16-bit units positions are counted.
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
    /// The gaps that a justified line widens, up to `end`, each by `width`.
    struct Gaps {
        float width = 0;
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
    int generation = -1; ///< of the atlas when the lines were made; -1: they are to be made
    float size = 0;
    bool cut = false;
    TextLines lines;
    std::vector<TextBatch> batches;
    size_t usedBatches = 0;
    std::vector<TextSprite> sprites;
};
