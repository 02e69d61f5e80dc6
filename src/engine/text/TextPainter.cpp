/*
 * Turns the laid-out lines of a text into textured quads, batched by atlas page. Paint sends
 * underlines and then glyphs through one BatchWriter, first with the outline's width if the style
 * has one, then again without it in a layer on top. Glyph drawing and InkOf share ForEachGlyph,
 * which pairs each glyph with its markup run and pen position. Painting multiplies layout units by
 * pixelsPerUnit to round to pixels, and divides by it again before a quad is stored.
 */
#include "engine/text/TextPainter.h"

#include "engine/text/GlyphAtlas.h"
#include "engine/text/RunCursor.h"

#include <algorithm>
#include <cmath>

namespace {

/// Larger glyphs are drawn at this size and stretched.
constexpr float MaxPixels = 256;
/// Glyphs below this size are positioned at quarters of a pixel.
constexpr float MaxSubpixelSize = 32;

} // namespace

/// Fills the batches and reuses their memory.
class TextPainter::BatchWriter {
public:
    // The vector is never shrunk, so entries from `used` on are leftovers of an earlier paint.
    // Callers must read only the first `used` batches.
    BatchWriter(std::vector<TextBatch>& all, size_t& count)
        : batches(all)
        , used(count) {
        used = 0;
    }

    /// Everything that follows is drawn on top of what came before.
    void StartLayer() { layer = used; }

    // Quads for pages 1, 2, 1 in one layer give two batches, with the first and third quad
    // together. The order of quads is therefore kept within a page, but not between the pages of a
    // layer.
    void Add(int page, const TextQuad& quad) {
        // Quads of a layer that use the same page share a batch.
        size_t at = layer;
        while (at < used && batches[at].page != page) ++at;
        if (at == used) {
            // Leftover batches are taken over before the vector grows. Clearing their quads keeps
            // the allocated memory.
            if (used == batches.size()) batches.emplace_back();
            batches[used].page = page;
            batches[used].quads.clear();
            ++used;
        }
        batches[at].quads.push_back(quad);
    }

private:
    std::vector<TextBatch>& batches;
    size_t& used;
    // Index of the first batch that Add may still extend. Earlier batches belong to the layers
    // below.
    size_t layer = 0;
};

void TextPainter::Paint(std::vector<TextBatch>& batches, size_t& used) const {
    BatchWriter writer(batches, used);
    if (const float outline = layout.style.outline; outline > 0) {
        PaintUnderlines(writer, outline);
        PaintGlyphs(writer, outline);
        // Without a new layer, a letter on the first page would join the outline's batch there and
        // end up beneath outlines on the second page.
        writer.StartLayer();
    }
    constexpr float noOutline = 0;
    PaintUnderlines(writer, noOutline);
    PaintGlyphs(writer, noOutline);
}

template <class Take>
void TextPainter::ForEachGlyph(const TextLine& line, Take take) const {
    // Glyphs count units from the start of their paragraph, lines from the start of the text. If
    // the paragraph starts at 10 and the line at 14, the search looks for unit 4, and a glyph at
    // unit 6 gets index 16 and edges[2]. The search relies on glyphs being sorted by unit.
    const TextParagraph& text = layout.ParagraphOf(line.first);
    const auto& glyphs = text.shaped->glyphs;
    const auto edges = layout.lines.EdgesOf(line);
    RunCursor looks(layout.markup.Runs(), line.first);
    auto glyph = std::lower_bound(glyphs.begin(), glyphs.end(), line.first - text.first,
                                  [](const ShapedText::Glyph& g, int unit) { return g.unit < unit; });
    for (; glyph != glyphs.end() && text.first + glyph->unit < line.end; ++glyph) {
        const int index = text.first + glyph->unit;
        take(*glyph, looks.Get(index), edges[size_t(index - line.first)]);
    }
    if (!line.ellipsis) return;
    // The ellipsis looks like the last unit of the line. On an empty line, `end - 1` would lie
    // before the line, so `first` is used. All its glyphs share the last edge as their pen.
    const Markup::Run& look = layout.RunOf(std::max(line.first, line.end - 1));
    for (const ShapedText::Glyph& dots : layout.GetEllipsis().glyphs) take(dots, look, edges.back());
}

void TextPainter::PaintGlyphs(BatchWriter& writer, float outline) const {
    const float scale = layout.style.pixelsPerUnit;
    for (const TextLine& line : layout.lines) {
        // Rounded once per line, so that its letters share one row of pixels.
        const float baseline = std::round(line.baseline * scale);
        ForEachGlyph(line, [&](const ShapedText::Glyph& glyph, const Markup::Run& look, float pen) {
            const float size = SizeOf(look, layout.size) * scale;
            // Also keeps the division below from being 0 / 0.
            if (size <= 0) return;
            const float drawn = std::min(size, MaxPixels); // larger glyphs are stretched
            // A glyph of 512 pixels is drawn at 256 with a stretch of 2. Its outline is requested
            // at half the width, because stretching doubles it again.
            const float stretch = size / drawn;
            // Small glyphs start at a quarter of a pixel, large ones at a whole pixel.
            const float x = pen * scale + glyph.x * size;
            // At size 20, x = 10.3 becomes 10.25: the quad starts at pixel 10 and the picture is
            // drawn with a shift of 0.25. At size 40 it becomes 10 with no shift.
            const float left = size < MaxSubpixelSize ? std::floor(x * 4 + 0.5f) / 4 : std::round(x);
            const float pixel = std::floor(left);
            const GlyphAtlas::Glyph& picture = GlyphAtlas::Main().Find(
                *glyph.font, glyph.index,
                {.size = drawn, .shift = left - pixel, .outline = outline * scale / stretch});
            if (picture.size.x == 0) return;

            Color color = outline > 0 ? OutlineColorOf(look) : ColorOf(look);
            // Multiplying by white leaves the picture's own colors unchanged, so only the opacity
            // applies.
            if (GlyphAtlas::Main().IsColored(picture.page)) color = {1, 1, 1, color.a};
            const Vec2 corner = Vec2{pixel, baseline + std::round(glyph.y * size)} + picture.offset * stretch;
            const Vec2 extent = picture.size * stretch / scale;
            writer.Add(picture.page, {.place = {corner.x / scale, corner.y / scale, extent.x, extent.y},
                                      .uvMin = picture.uvMin,
                                      .uvMax = picture.uvMax,
                                      .color = color});
        });
    }
}

void TextPainter::PaintUnderlines(BatchWriter& writer, float outline) const {
    const auto runs = layout.markup.Runs();
    const auto isUnderlined = [&](const Markup::Run& run) { return layout.style.underline || run.underline; };
    if (std::none_of(runs.begin(), runs.end(), isUnderlined)) return;

    // The style's font sets position and thickness for all runs, while the size comes from each
    // run.
    const Font& font = layout.Fonts().GetFont({.bold = layout.style.bold, .italic = layout.style.italic});
    const GlyphAtlas::Glyph& solid = GlyphAtlas::Main().Solid();
    const float scale = layout.style.pixelsPerUnit;
    for (const TextLine& line : layout.lines) {
        const auto edges = layout.lines.EdgesOf(line);
        RunCursor looks(runs, line.first);
        for (int first = line.first; first < line.end;) {
            const Markup::Run& look = looks.Get(first);
            // A run can continue on the next line, where the rest of it gets its own quad.
            const int end = std::min(looks.End(), line.end);
            const float left = edges[size_t(first - line.first)];
            // Underlines stop at the line's width, even if the edge is farther right. A part that
            // starts beyond it has right <= left and is skipped.
            const float right = std::min(edges[size_t(end - line.first)], line.x + line.width);
            first = end;
            if (!isUnderlined(look) || right <= left) continue;
            const float size = SizeOf(look, layout.size);
            // At least one pixel, so thin underlines don't vanish: 0.03 * 14 * 1 = 0.42 would
            // round to 0. With the bottom rounded too, both edges lie between pixels.
            const float thickness = std::max(1.f, std::round(font.underlineThickness * size * scale));
            const float middle = (line.baseline - font.underline * size) * scale;
            const float bottom = std::round(middle - thickness / 2) / scale;
            const Rect place = {left - outline, bottom - outline, right - left + 2 * outline,
                                thickness / scale + 2 * outline};
            writer.Add(solid.page, {.place = place,
                                    .uvMin = solid.uvMin,
                                    .uvMax = solid.uvMax,
                                    .color = outline > 0 ? OutlineColorOf(look) : ColorOf(look)});
        }
    }
}

Color TextPainter::ColorOf(const Markup::Run& look) const {
    Color color = look.color.value_or(layout.style.color);
    if (look.color) color.a *= layout.style.color.a;
    if (look.alpha) color.a = *look.alpha * layout.style.color.a;
    return color;
}

Color TextPainter::OutlineColorOf(const Markup::Run& look) const {
    Color color = layout.style.outlineColor;
    // Outlines fade together with their letters.
    color.a *= ColorOf(look).a;
    return color;
}

Rect TextPainter::InkOf(const TextLine& line) const {
    // Starts inside out, so that the first glyph sets both corners.
    Vec2 min = {line.x + line.width, line.top};
    Vec2 max = {line.x, line.bottom};
    ForEachGlyph(line, [&](const ShapedText::Glyph& glyph, const Markup::Run& look, float pen) {
        const float size = SizeOf(look, layout.size);
        const Rect ink = glyph.font->GetInkBounds(glyph.index);
        // A glyph without ink would otherwise stretch the area to its pen position.
        if (ink.width == 0) return;
        const Vec2 corner = {pen + (glyph.x + ink.x) * size, line.baseline + (glyph.y + ink.y) * size};
        min = {std::min(min.x, corner.x), std::min(min.y, corner.y)};
        max = {std::max(max.x, corner.x + ink.width * size), std::max(max.y, corner.y + ink.height * size)};
    });
    // For a blank line, returns the space that it takes.
    if (max.x <= min.x) return {line.x, line.bottom, line.width, line.top - line.bottom};
    return Rect::FromCorners(min, max);
}
