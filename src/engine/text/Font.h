#pragma once

#include "engine/core/Math.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

struct hb_font_t;

/// One face of a font file, in one of four styles. Lengths are shares of the font size, so that nothing has
/// to be measured again at another size. Texts don't name a Font but a FontSet, which picks one for each
/// character.
class Font {
public:
    struct File {
        std::string path;
        int face = 0;
        bool fakeBold = false; ///< the file has no bold letters: draw them thicker
        bool fakeItalic = false;
    };

    /// None, and a line in the log, when the file is missing or broken.
    static std::unique_ptr<Font> Open(const File& file);
    /// A font without letters, for a machine that has no fonts at all.
    static std::unique_ptr<Font> Empty();
    ~Font();

    /// Differs from that of every other font.
    int GetId() const { return id; }
    bool Has(char32_t character) const;
    hb_font_t* GetShapingFont() const;
    /// What a glyph paints, seen from the pen on the base line.
    Rect GetInkBounds(uint32_t glyph) const;

    float ascent = 0.9f;
    float descent = 0.25f;  ///< below the base line, positive
    float underline = 0.1f; ///< how far its middle lies below the base line
    float underlineThickness = 0.05f;

    /// How a glyph is to be drawn, in pixels.
    struct GlyphStyle {
        float size = 0;
        float shift = 0;   ///< to the right, below one pixel
        float outline = 0; ///< makes the letter that much thicker all round, to lie under it
    };
    struct Bitmap {
        int width = 0;
        int height = 0;
        int left = 0; ///< from the pen to the left edge
        int top = 0;  ///< from the base line up to the upper edge
        bool colored = false;
        std::vector<uint8_t> pixels; ///< from the top row down; coverage, or RGBA when coloured
    };
    /// Nothing is drawn (a width of 0) for blank glyphs and for those that the file spoils.
    void Draw(uint32_t glyph, const GlyphStyle& style, Bitmap& bitmap) const;

private:
    struct Face;
    explicit Font(std::unique_ptr<Face> face);

    std::unique_ptr<Face> face;
    int id;
};
