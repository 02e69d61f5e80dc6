#pragma once

#include "engine/text/TextLayout.h"

#include <cstdint>
#include <string>
#include <vector>

/// Paints texts without a GPU, to look at them and to test what they cover.
class TextPicture {
public:
    TextPicture(int width, int height, Color background = {1, 1, 1});

    /// Paints a text whose box has this lower left corner, with y pointing up. Returns the number
    /// of painted pixels.
    int Draw(const TextLayout& layout, Vec2 corner);
    void Fill(const Rect& place, const Color& color);
    void Save(const std::string& file) const;

private:
    void Blend(int x, int y, const Color& color);

    int width;
    int height;
    std::vector<uint8_t> pixels; ///< RGB, from the top row down
};
