#pragma once

#include "engine/core/Math.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Pixels in memory: four bytes each (red, green, blue, alpha, not premultiplied), the upper row first.
struct Picture {
    Picture() = default;
    Picture(int width, int height, const Color& color = {0, 0, 0, 0});

    /// Reads a PNG or JPEG of at most 4096 pixels a side. None, with one warning that names it, for anything
    /// else. May be called from any thread.
    static std::optional<Picture> Decode(std::string_view bytes, std::string_view name);
    /// The size alone, without decoding; nothing for what isn't a picture.
    static std::optional<Vec2> ReadSize(std::string_view bytes);

    std::string EncodePng() const;

    /// Half as wide and high, smoothed as graphics cards do it. Colours should be premultiplied.
    Picture Halve() const;

    std::uint8_t* At(int x, int y) { return pixels.data() + (std::size_t(y) * width + x) * 4; }
    const std::uint8_t* At(int x, int y) const { return pixels.data() + (std::size_t(y) * width + x) * 4; }

    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> pixels;
};
