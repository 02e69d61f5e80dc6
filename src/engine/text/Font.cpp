/*
 * Opens font files and turns glyphs into bitmaps. Both libraries read the same bytes in memory:
 * HarfBuzz serves shaping, character lookup and ink bounds, and FreeType draws. Draw sends
 * outlines through fake bold, slant, shift and thickening before rendering them, and scales stored
 * pictures instead. Drawing changes the size and glyph slot of the FreeType face, so one font must
 * not be drawn by two threads at once.
 */
#include "engine/text/Font.h"

#include "engine/core/Log.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H
#include <hb-ot.h>
#include <hb.h>

#include <algorithm>
#include <cmath>

namespace {

/// Length of an em in HarfBuzz's units.
constexpr float Em = 65536;

// Created on first use and kept until the process ends, since all faces and strokers depend on it.
FT_Library Library() {
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return library;
}

FT_Pos ToFixedPoint(float pixels) {
    // FreeType counts in 64ths of a pixel, so 1.5 becomes 96.
    return FT_Pos(std::lround(pixels * 64));
}

/// Copies a bitmap of 8-bit coverage. Returns false if it is empty or has another format.
bool CopyCoverage(const FT_Bitmap& from, Font::Bitmap& to) {
    if (from.pixel_mode != FT_PIXEL_MODE_GRAY || from.width == 0 || from.rows == 0) return false;
    to.width = int(from.width);
    to.height = int(from.rows);
    to.pixels.resize(size_t(to.width) * size_t(to.height));
    for (int row = 0; row < to.height; ++row) {
        // Copies row by row because FreeType's rows may be padded to `pitch` bytes, while ours
        // follow each other directly.
        std::copy_n(from.buffer + row * from.pitch, to.width,
                    to.pixels.data() + size_t(row) * size_t(to.width));
    }
    return true;
}

/// Scales a coloured bitmap. Each pixel is the average of those it covers.
void CopyColors(const FT_Bitmap& from, float scale, Font::Bitmap& to) {
    to.colored = true;
    // At least one pixel, so tiny glyphs don't vanish and `span` never divides by zero.
    to.width = std::max(1, int(std::lround(float(from.width) * scale)));
    to.height = std::max(1, int(std::lround(float(from.rows) * scale)));
    to.pixels.resize(size_t(to.width) * size_t(to.height) * 4);
    // The range of source pixels that a pixel covers along one axis.
    const auto span = [](int index, int count, int sourceCount) {
        // Shrinking 5 pixels to 2 gives the ranges 0 to 2 and 2 to 5, without gaps or overlaps.
        // When enlarging, a range could be empty, so it is widened to one pixel, and neighbours
        // repeat the same source pixel.
        const int first = index * sourceCount / count;
        return std::pair(first, std::max(first + 1, (index + 1) * sourceCount / count));
    };
    uint8_t* pixel = to.pixels.data();
    for (int y = 0; y < to.height; ++y) {
        const auto [top, bottom] = span(y, to.height, int(from.rows));
        for (int x = 0; x < to.width; ++x, pixel += 4) {
            const auto [left, right] = span(x, to.width, int(from.width));
            int sum[4] = {};
            for (int row = top; row < bottom; ++row) {
                for (int column = left; column < right; ++column) {
                    const uint8_t* bgra = from.buffer + row * from.pitch + column * 4;
                    for (int part = 0; part < 4; ++part) sum[part] += bgra[part];
                }
            }
            // The file's colours are premultiplied and begin with blue; ours aren't, and begin with red.
            const int count = (bottom - top) * (right - left);
            // Dividing by the summed alpha keeps transparent pixels from darkening the edges: an
            // opaque red pixel and a clear one give a red of 255 and an alpha of 127. The minimum
            // of 1 avoids a division by zero where all pixels are clear.
            const int alpha = std::max(1, sum[3]);
            for (int part = 0; part < 3; ++part)
                pixel[part] = uint8_t(std::min(255, sum[2 - part] * 255 / alpha));
            pixel[3] = uint8_t(sum[3] / count);
        }
    }
}

/// Draws a glyph that is stored as a coloured bitmap, such as an emoji.
void DrawPictureGlyph(FT_Face glyphs, uint32_t glyph, float size, Font::Bitmap& bitmap) {
    // On failure the bitmap stays empty, as Draw has left it.
    if (FT_Load_Glyph(glyphs, glyph, FT_LOAD_COLOR) != 0) return;
    const FT_GlyphSlot slot = glyphs->glyph;
    if (slot->bitmap.pixel_mode != FT_PIXEL_MODE_BGRA || slot->bitmap.width == 0) return;
    // The picture has the fixed size that Open selected. If that is 128 pixels per em, a size of
    // 32 gives a scale of 0.25, which applies to the offsets as well.
    const float scale = size / float(std::max<int>(1, glyphs->size->metrics.y_ppem));
    CopyColors(slot->bitmap, scale, bitmap);
    bitmap.left = int(std::lround(float(slot->bitmap_left) * scale));
    bitmap.top = int(std::lround(float(slot->bitmap_top) * scale));
}

/// Makes the glyph thicker on all sides by this many pixels.
void Thicken(FT_Glyph& glyph, float pixels) {
    FT_Stroker stroker = nullptr;
    if (FT_Stroker_New(Library(), &stroker) != 0) return;
    FT_Stroker_Set(stroker, ToFixedPoint(pixels), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    // Takes only the outer border, which covers the letter too once it is filled. The last
    // argument replaces the old glyph and frees it; if stroking fails, the glyph stays as it was.
    FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
    FT_Stroker_Done(stroker);
}

} // namespace

// Owns what both libraries hold for one font. A new one has HarfBuzz's empty font, so lookups work
// without null checks and find nothing; `glyphs` can be null and has to be tested.
struct Font::Face {
    ~Face() {
        // FreeType reads from `content` without copying it, so its face has to go before the blob.
        // This also cleans up a face that was only partly opened, as HarfBuzz ignores null and its
        // empty font.
        if (glyphs) FT_Done_Face(glyphs);
        hb_font_destroy(shapingFont);
        hb_blob_destroy(content);
    }

    hb_blob_t* content = nullptr;
    FT_Face glyphs = nullptr;
    hb_font_t* shapingFont = hb_font_get_empty();
    bool fakeBold = false;
    bool fakeItalic = false;
};

Font::Font(std::unique_ptr<Face> opened)
    : face(std::move(opened)) {
    // Ids count up from 0 in order of construction and aren't reused after a font is gone.
    static int count = 0;
    id = count;
    ++count;
}

Font::~Font() = default;

// Such a font has no characters, and Draw leaves the bitmap empty.
std::unique_ptr<Font> Font::Empty() {
    return std::unique_ptr<Font>(new Font(std::make_unique<Face>()));
}

std::unique_ptr<Font> Font::Open(const File& file) {
    auto face = std::make_unique<Face>();
    face->fakeBold = file.fakeBold;
    face->fakeItalic = file.fakeItalic;
    face->content = hb_blob_create_from_file_or_fail(file.path.c_str());
    unsigned length = 0;
    const char* bytes = face->content ? hb_blob_get_data(face->content, &length) : nullptr;
    const bool isOpen = bytes && FT_New_Memory_Face(Library(), reinterpret_cast<const FT_Byte*>(bytes),
                                                    FT_Long(length), file.face, &face->glyphs) == 0;
    if (!isOpen) {
        Log::Error("Can't read font {}", file.path);
        return nullptr;
    }
    if (!FT_IS_SCALABLE(face->glyphs) && face->glyphs->num_fixed_sizes > 0) {
        // Fonts made of pictures can't be set to arbitrary sizes, so the first stored size is
        // chosen once, and DrawPictureGlyph scales from it.
        FT_Select_Size(face->glyphs, 0);
    }

    hb_face_t* tables = hb_face_create(face->content, unsigned(file.face));
    face->shapingFont = hb_font_create(tables);
    // The shaping font holds its own reference to the tables, so ours can be released.
    hb_face_destroy(tables);
    // Makes HarfBuzz measure in units of 1/65536 em: half an em is 32768, and dividing by Em gives
    // 0.5.
    hb_font_set_scale(face->shapingFont, int(Em), int(Em));

    // This refers to FreeType's own record, so it stays valid when `face` is moved in the next
    // line.
    const FT_FaceRec& info = *face->glyphs;
    auto font = std::unique_ptr<Font>(new Font(std::move(face)));
    if (const float em = info.units_per_EM; em > 0 && info.ascender > 0) {
        font->ascent = float(info.ascender) / em;
        // FreeType's descender is negative below the baseline, and ours is positive: -200 of 1000
        // units becomes 0.2. The underline's position is turned around likewise.
        font->descent = -float(info.descender) / em;
        if (info.underline_thickness > 0) {
            font->underline = -float(info.underline_position) / em;
            font->underlineThickness = float(info.underline_thickness) / em;
        }
    }
    return font;
}

bool Font::Has(char32_t character) const {
    hb_codepoint_t glyph;
    return hb_font_get_nominal_glyph(face->shapingFont, character, &glyph);
}

hb_font_t* Font::GetShapingFont() const {
    return face->shapingFont;
}

Rect Font::GetInkBounds(uint32_t glyph) const {
    hb_glyph_extents_t ink;
    if (!hb_font_get_glyph_extents(face->shapingFont, glyph, &ink)) return {};
    // HarfBuzz measures from the top edge with a negative height, whereas the Rect starts at the
    // bottom. A bearing of 0.7 em and a height of -0.9 give y = -0.2 and a height of 0.9.
    return {float(ink.x_bearing) / Em, float(ink.y_bearing + ink.height) / Em, float(ink.width) / Em,
            float(-ink.height) / Em};
}

// Callers have to check the width first: if nothing can be drawn it is 0, and pixels, left and top
// may still be those of an earlier glyph.
void Font::Draw(uint32_t glyph, const GlyphStyle& style, Bitmap& bitmap) const {
    bitmap.width = 0;
    bitmap.height = 0;
    bitmap.colored = false;
    const FT_Face glyphs = face->glyphs;
    if (!glyphs || style.size <= 0) return;

    if (!FT_IS_SCALABLE(glyphs)) {
        // Pictures have no outline to thicken, so a request for one leaves the bitmap empty.
        if (style.outline <= 0) DrawPictureGlyph(glyphs, glyph, style.size, bitmap);
        return;
    }

    // Light hinting only moves outlines vertically: horizontal lines become crisp, and widths
    // stay as measured.
    constexpr int Flags = FT_LOAD_NO_BITMAP | FT_LOAD_TARGET_LIGHT;
    constexpr unsigned Dpi = 72; // a point is a pixel
    const bool isSized = FT_Set_Char_Size(glyphs, 0, ToFixedPoint(style.size), Dpi, Dpi) == 0;
    const bool isLoaded = isSized && FT_Load_Glyph(glyphs, glyph, Flags) == 0;
    if (!isLoaded || glyphs->glyph->format != FT_GLYPH_FORMAT_OUTLINE) return;
    FT_Outline& outline = glyphs->glyph->outline;
    if (face->fakeBold) {
        // At size 56 the glyph grows by 2 pixels, and the translation below moves it back by 1.
        const FT_Pos strength = ToFixedPoint(style.size / 28);
        // This adds to the right and the top only, so the glyph is centred again.
        FT_Outline_Embolden(&outline, strength);
        FT_Outline_Translate(&outline, -strength / 2, -strength / 2);
    }
    if (face->fakeItalic) {
        // Each point moves right by 0x3800/0x10000, or 0.21875, of its height: 7 pixels at a
        // height of 32. The baseline stays in place.
        const FT_Matrix slant = {0x10000, 0x3800, 0, 0x10000}; // 0x10000 is 1, so it leans by 12 degrees
        FT_Outline_Transform(&outline, &slant);
    }
    // Shifting the outline before rendering lets fractions of a pixel count: 0.25 becomes 16 units
    // and changes the coverage at the edges.
    FT_Outline_Translate(&outline, ToFixedPoint(style.shift), 0);

    FT_Glyph drawn = nullptr;
    // This makes a copy that belongs to us, so every path after it has to reach FT_Done_Glyph.
    if (FT_Get_Glyph(glyphs->glyph, &drawn) != 0) return;
    if (style.outline > 0) Thicken(drawn, style.outline);
    // On success, `drawn` is replaced by a bitmap glyph and the outline is freed, which is what
    // makes the cast below valid. On failure it is still the outline, so the call at the end frees
    // the right one either way.
    if (FT_Glyph_To_Bitmap(&drawn, FT_RENDER_MODE_NORMAL, nullptr, true) == 0) {
        const auto* picture = reinterpret_cast<FT_BitmapGlyph>(drawn);
        const bool isCopied = CopyCoverage(picture->bitmap, bitmap);
        if (isCopied) {
            bitmap.left = picture->left;
            bitmap.top = picture->top;
        }
    }
    FT_Done_Glyph(drawn);
}
