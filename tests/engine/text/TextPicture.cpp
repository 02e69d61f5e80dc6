/*
 * Paints laid out text in memory by copying the glyph atlas pages and looking up a texel for each
 * pixel that a quad covers. Draw and Fill work with y pointing up and pass each pixel to Blend,
 * which clips it, flips it into the top-down rows and mixes it in. Save then writes these rows as
 * a PNG.
 */
#include "TextPicture.h"

#include "engine/text/GlyphAtlas.h"

#define STB_IMAGE_WRITE_IMPLEMENTATION
#include <stb/stb_image_write.h>

#include <algorithm>
#include <cmath>

TextPicture::TextPicture(int w, int h, Color background)
    : width(w)
    , height(h)
    , pixels(size_t(w * h) * 3) {
    Fill({0, 0, float(w), float(h)}, background);
}

void TextPicture::Blend(int x, int y, const Color& color) {
    if (x < 0 || y < 0 || x >= width || y >= height) return;
    // Row 0 is the top one, so y = 0 lands in row height - 1.
    uint8_t* pixel = &pixels[size_t((height - 1 - y) * width + x) * 3];
    const float parts[] = {color.r, color.g, color.b};
    for (int i = 0; i < 3; ++i) {
        // Half transparent white over 55 gives 127.5 + 27.5 = 155. The clamp must come before the
        // cast, which is undefined for values out of range.
        pixel[i] =
            uint8_t(std::clamp(parts[i] * color.a * 255 + float(pixel[i]) * (1 - color.a), 0.f, 255.f));
    }
}

void TextPicture::Fill(const Rect& place, const Color& color) {
    for (int y = int(place.y); y < int(place.y + place.height); ++y) {
        for (int x = int(place.x); x < int(place.x + place.width); ++x) Blend(x, y, color);
    }
}

int TextPicture::Draw(const TextLayout& layout, Vec2 corner) {
    int painted = 0;
    const GlyphAtlas& atlas = GlyphAtlas::Main();
    for (const TextBatch& batch : layout.Batches()) {
        const int size = atlas.PageSize(batch.page);
        const std::vector<uint8_t> source = atlas.Copy(batch.page, {0, 0, size, size});
        for (const TextQuad& quad : batch.quads) {
            const Vec2 min = quad.place.Min() + corner;
            const Vec2 max = quad.place.Max() + corner;
            // A pixel belongs to a quad if its center does: from 2.3 to 5.5 these are pixels 2 to
            // 4. Quads that touch therefore don't paint a pixel twice, and an empty quad paints
            // none, which also avoids dividing by its size.
            for (int y = int(std::floor(min.y + 0.5f)); float(y) + 0.5f < max.y; ++y) {
                for (int x = int(std::floor(min.x + 0.5f)); float(x) + 0.5f < max.x; ++x) {
                    const Vec2 share = (Vec2{float(x) + 0.5f, float(y) + 0.5f} - min) / quad.place.Size();
                    const Vec2 uv = quad.uvMin + (quad.uvMax - quad.uvMin) * share;
                    const size_t at = size_t(int(uv.y * float(size)) * size + int(uv.x * float(size)));
                    // Colored pages have four bytes per texel with alpha last, others one byte of
                    // coverage. Pixels outside the picture are counted too.
                    painted += source[atlas.IsColored(batch.page) ? at * 4 + 3 : at] > 0;
                    if (atlas.IsColored(batch.page)) {
                        const auto part = [&](size_t i) { return float(source[at * 4 + i]) / 255; };
                        // Colored glyphs keep their own colors and take only the transparency from
                        // the text.
                        Blend(x, y, {part(0), part(1), part(2), part(3) * quad.color.a});
                    } else {
                        Blend(x, y, quad.color.WithAlpha(quad.color.a * float(source[at]) / 255));
                    }
                }
            }
        }
    }
    return painted;
}

void TextPicture::Save(const std::string& file) const {
    stbi_write_png(file.c_str(), width, height, 3, pixels.data(), width * 3);
}
