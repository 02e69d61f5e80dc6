#pragma once

#include "engine/text/ShapedText.h"
#include "engine/text/TextLayout.h"

/// Converts the lines of a TextLayout to quads. Glyphs are on whole pixels, except that small ones are on
/// quarters of a pixel, which keeps their spacing even.
class TextPainter {
public:
    explicit TextPainter(const TextLayout& lines)
        : layout(lines) {}

    void Paint(std::vector<TextBatch>& batches, size_t& used) const;
    /// The area that a line's glyphs cover.
    Rect InkOf(const TextLine& line) const;

private:
    class BatchWriter;

    /// Calls `take(glyph, look, pen)` for each glyph of a line, including the ellipsis.
    template <class Take>
    void ForEachGlyph(const TextLine& line, Take take) const;
    void PaintGlyphs(BatchWriter& writer, float outline) const;
    void PaintUnderlines(BatchWriter& writer, float outline) const;
    Color ColorOf(const Markup::Run& look) const;
    Color OutlineColorOf(const Markup::Run& look) const;

    const TextLayout& layout;
};
