#pragma once

#include "engine/text/ShapedText.h"
#include "engine/text/TextLayout.h"

/// Turns the lines of a TextLayout into quads. Glyphs are put on whole pixels; small ones are drawn for the
/// quarter of a pixel at which they stand, which keeps their distances even.
class TextPainter {
public:
    explicit TextPainter(const TextLayout& lines)
        : layout(lines) {}

    void Paint(std::vector<TextBatch>& batches, size_t& used) const;
    /// The rectangle that a line's letters cover.
    Rect InkOf(const TextLine& line) const;

private:
    class BatchWriter;

    /// Calls take(glyph, look, pen) for each glyph of a line, the ellipsis included.
    template <class Take>
    void ForEachGlyph(const TextLine& line, Take take) const;
    void PaintGlyphs(BatchWriter& writer, float outline) const;
    void PaintUnderlines(BatchWriter& writer, float outline) const;
    Color ColorOf(const Markup::Run& look) const;
    Color OutlineColorOf(const Markup::Run& look) const;

    const TextLayout& layout;
};
