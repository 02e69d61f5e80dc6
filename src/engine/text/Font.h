#pragma once

#include "engine/core/Math.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

struct hb_font_t;

/// One face of a font file, in one of four styles. Lengths are fractions of the font size, so nothing has
/// to be measured again for another size. Texts don't refer to a Font but to a FontSet, which picks one
/// for each character.
class Font {
public:
    struct File {
        std::string path;
        int face = 0;
        bool fakeBold = false; ///< the file has no bold letters, so they are drawn thicker
        bool fakeItalic = false;
    };

    /// Logs an error and returns null if the file is missing or broken.
    static std::unique_ptr<Font> Open(const File& file);
    /// A font without glyphs, for a device that has no fonts at all.
    static std::unique_ptr<Font> Empty();
    ~Font();

    /// Unique for each font.
    int GetId() const { return id; }
    bool Has(char32_t character) const;
    hb_font_t* GetShapingFont() const;
    /// The area that a glyph paints, relative to the pen on the baseline.
    Rect GetInkBounds(uint32_t glyph) const;

    float ascent = 0.9f;
    float descent = 0.25f;  ///< below the baseline; positive
    float underline = 0.1f; ///< distance of its middle below the baseline
    float underlineThickness = 0.05f;

    /// How to draw a glyph, in pixels.
    struct GlyphStyle {
        float size = 0;
        float shift = 0;   ///< to the right, by less than a pixel
        float outline = 0; ///< thickens the glyph by this much on all sides, to be drawn below the normal one
    };
    struct Bitmap {
        int width = 0;
        int height = 0;
        int left = 0; ///< from the pen to the left edge
        int top = 0;  ///< from the baseline up to the upper edge
        bool colored = false;
        std::vector<uint8_t> pixels; ///< from the top row down: 8-bit coverage, or RGBA if coloured
    };
    /// Draws a glyph into `bitmap`, whose width is 0 if the glyph is blank or broken.
    void Draw(uint32_t glyph, const GlyphStyle& style, Bitmap& bitmap) const;

private:
    struct Face;
    explicit Font(std::unique_ptr<Face> face);

    std::unique_ptr<Face> face;
    int id;
};
