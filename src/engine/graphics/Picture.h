#pragma once

#include "engine/core/Math.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Pixels in memory, from the top row down. Each has four bytes: red, green, blue and
/// alpha, not premultiplied.
struct Picture {
    Picture() = default;
    Picture(int width, int height, const Color& color = {0, 0, 0, 0});

    /// Decodes a PNG or JPEG of at most 4096 pixels per side. Logs one warning with `name` and returns
    /// nothing if that fails. Any thread may call it.
    static std::optional<Picture> Decode(std::string_view bytes, std::string_view name);
    /// Reads only the size, without decoding. Returns nothing if `bytes` aren't such a picture.
    static std::optional<Vec2> ReadSize(std::string_view bytes);

    std::string EncodePng() const;

    /// Returns a copy of half the width and height, smoothed as GPUs do it. Colours should be premultiplied.
    Picture Halve() const;

    std::uint8_t* At(int x, int y) { return pixels.data() + (std::size_t(y) * width + x) * 4; }
    const std::uint8_t* At(int x, int y) const { return pixels.data() + (std::size_t(y) * width + x) * 4; }

    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> pixels;
};
