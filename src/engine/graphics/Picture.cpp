#include "engine/graphics/Picture.h"

#include "engine/core/Log.h"
#include "engine/data/PictureDecoder.h"
#include "engine/graphics/MeshData.h"

#include <cmath>
#include <cstring>

#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STB_IMAGE_WRITE_STATIC
#define STBI_WRITE_NO_STDIO
#include <stb/stb_image_write.h>

namespace {

constexpr int LongestSide = 4096;

/// Where a pixel of a smaller picture lies: between two of the larger, so many 256ths towards the second.
struct Between {
    int first, second;
    std::uint32_t share;
};

std::vector<Between> Spread(int count, int over) {
    std::vector<Between> places;
    for (int i = 0; i < count; ++i) {
        const float middle = (float(i) + 0.5f) / float(count) * float(over);
        const long place = std::lround(middle * 256) - 128;
        const int first = int(place >> 8);
        places.push_back({std::max(first, 0), std::min(first + 1, over - 1), std::uint32_t(place & 255)});
    }
    return places;
}

/// Two of the four parts at a time.
std::uint32_t Blend(std::uint32_t a, std::uint32_t b, std::uint32_t share) {
    constexpr std::uint32_t Pair = 0x00ff00ff, Half = 0x00800080;
    const auto blend = [=](std::uint32_t x, std::uint32_t y) {
        return ((x & Pair) * (256 - share) + (y & Pair) * share + Half) >> 8 & Pair;
    };
    return blend(a, b) | blend(a >> 8, b >> 8) << 8;
}

} // namespace

Picture::Picture(int width, int height, const Color& color)
    : width(width)
    , height(height)
    , pixels(std::size_t(width) * height * 4) {
    const Color32 c = color;
    if (c == Color32(0, 0, 0, 0)) return;
    for (std::size_t i = 0; i < pixels.size(); i += 4) {
        pixels[i] = c.r;
        pixels[i + 1] = c.g;
        pixels[i + 2] = c.b;
        pixels[i + 3] = c.a;
    }
}

std::optional<Picture> Picture::Decode(std::string_view bytes, std::string_view name) {
    PictureDecoder::Result read = PictureDecoder::ReadSize(bytes);
    if (std::max(read.width, read.height) > LongestSide) {
        read.fault = "it is too large";
    } else if (read.fault.empty()) {
        read = PictureDecoder::Decode(bytes, 4);
    }
    if (!read.fault.empty()) {
        Log::Warning("The picture {} can't be read: {}", name, read.fault);
        return {};
    }
    Picture picture;
    picture.width = read.width;
    picture.height = read.height;
    picture.pixels = std::move(read.pixels);
    return picture;
}

std::optional<Vec2> Picture::ReadSize(std::string_view bytes) {
    const auto [width, height, pixels, fault] = PictureDecoder::ReadSize(bytes);
    if (!fault.empty() || std::max(width, height) > LongestSide) return {};
    return Vec2(float(width), float(height));
}

Picture Picture::Halve() const {
    Picture half(std::max(width / 2, 1), std::max(height / 2, 1));
    const auto columns = Spread(half.width, width);
    const auto rows = Spread(half.height, height);
    const auto read = [](const std::uint8_t* row, int x) {
        std::uint32_t pixel;
        std::memcpy(&pixel, row + std::size_t(x) * 4, 4);
        return pixel;
    };
    std::uint8_t* to = half.pixels.data();
    for (const Between& row : rows) {
        const std::uint8_t *above = At(0, row.first), *below = At(0, row.second);
        for (const Between& column : columns) {
            const auto mix = [&](const std::uint8_t* from) {
                return Blend(read(from, column.first), read(from, column.second), column.share);
            };
            const std::uint32_t pixel = Blend(mix(above), mix(below), row.share);
            std::memcpy(to, &pixel, 4);
            to += 4;
        }
    }
    return half;
}

std::string Picture::EncodePng() const {
    std::string png;
    const auto append = [](void* to, void* data, int size) {
        static_cast<std::string*>(to)->append(static_cast<const char*>(data), std::size_t(size));
    };
    stbi_write_png_to_func(append, &png, width, height, 4, pixels.data(), width * 4);
    return png;
}
