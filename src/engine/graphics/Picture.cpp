/*
 * Decodes, shrinks and encodes pictures of four bytes per pixel. Both decoding and reading the
 * size go through PictureDecoder and refuse sides above the same limit. Shrinking first works out
 * which source columns and rows each new pixel lies between, then blends four source pixels for
 * each, using integers only.
 */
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

constexpr int MaxSide = 4096;

/// The two source pixels on either side of a pixel of the smaller picture, and the weight of the
/// second, in 256ths.
struct SamplePoint {
    int first, second;
    std::uint32_t weight;
};

std::vector<SamplePoint> FindSamplePoints(int count, int sourceCount) {
    std::vector<SamplePoint> points;
    for (int i = 0; i < count; ++i) {
        // Pixel middles lie at halves. From 5 pixels to 2, the first middle is 1.25, which gives
        // position 320 - 128 = 192: pixels 0 and 1 with weight 192. The second is 3.75, which
        // gives 832: pixels 3 and 4 with weight 64. An even size always gives weight 128, a plain
        // average.
        const float middle = (float(i) + 0.5f) / float(count) * float(sourceCount);
        // In 256ths of a pixel. 0 is the middle of the first source pixel.
        const long position = std::lround(middle * 256) - 128;
        const int first = int(position >> 8);
        // The clamps keep both samples within the picture. A side of 1 pixel uses pixel 0 twice.
        points.push_back({.first = std::max(first, 0),
                          .second = std::min(first + 1, sourceCount - 1),
                          .weight = std::uint32_t(position & 255)});
    }
    return points;
}

/// Blends two pixels, two of the four channels at a time.
std::uint32_t Blend(std::uint32_t a, std::uint32_t b, std::uint32_t weight) {
    // The mask leaves 16 bits for each channel. A sum is at most 255 * 256 + 128 = 65408, so
    // nothing carries into the neighbour. Half makes the shift round: 10 and 20 with weight 64
    // give 3328 >> 8 = 13.
    constexpr std::uint32_t Pair = 0x00ff00ff, Half = 0x00800080;
    const auto blend = [=](std::uint32_t x, std::uint32_t y) {
        return ((x & Pair) * (256 - weight) + (y & Pair) * weight + Half) >> 8 & Pair;
    };
    // The other two channels are shifted down to fit the mask and back up afterwards. All channels
    // are treated alike, so the byte order of the machine doesn't matter.
    return blend(a, b) | blend(a >> 8, b >> 8) << 8;
}

} // namespace

Picture::Picture(int width, int height, const Color& color)
    : width(width)
    , height(height)
    , pixels(std::size_t(width) * height * 4) {
    const Color32 c = color;
    // The vector's constructor has set all bytes to 0.
    if (c == Color32(0, 0, 0, 0)) return; // as all pixels are already
    for (std::size_t i = 0; i < pixels.size(); i += 4) {
        pixels[i] = c.r;
        pixels[i + 1] = c.g;
        pixels[i + 2] = c.b;
        pixels[i + 3] = c.a;
    }
}

std::optional<Picture> Picture::Decode(std::string_view bytes, std::string_view name) {
    // The size comes first, so that a picture that is too large is refused before its pixels are
    // decoded.
    PictureDecoder::Result read = PictureDecoder::ReadSize(bytes);
    if (std::max(read.width, read.height) > MaxSide) {
        read.fault = "it is too large";
    } else if (read.fault.empty()) {
        constexpr int BytesPerPixel = 4;
        read = PictureDecoder::Decode(bytes, BytesPerPixel);
    }
    if (!read.fault.empty()) {
        Log::Warning("Can't read picture {}: {}", name, read.fault);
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
    if (!fault.empty() || std::max(width, height) > MaxSide) return {};
    return Vec2(float(width), float(height));
}

Picture Picture::Halve() const {
    // Odd sizes round down, but no side falls below 1: 5x1 becomes 2x1.
    Picture half(std::max(width / 2, 1), std::max(height / 2, 1));
    const auto columns = FindSamplePoints(half.width, width);
    const auto rows = FindSamplePoints(half.height, height);
    const auto read = [](const std::uint8_t* row, int x) {
        std::uint32_t pixel;
        std::memcpy(&pixel, row + std::size_t(x) * 4, 4);
        return pixel;
    };
    std::uint8_t* to = half.pixels.data();
    for (const SamplePoint& row : rows) {
        const std::uint8_t* above = At(0, row.first);
        const std::uint8_t* below = At(0, row.second);
        for (const SamplePoint& column : columns) {
            const auto mix = [&](const std::uint8_t* from) {
                return Blend(read(from, column.first), read(from, column.second), column.weight);
            };
            // Blends along both rows first, then between them. The result goes to `to`, which runs
            // through the new pixels without gaps, in the same order as the loops.
            const std::uint32_t pixel = Blend(mix(above), mix(below), row.weight);
            std::memcpy(to, &pixel, 4);
            to += 4;
        }
    }
    return half;
}

std::string Picture::EncodePng() const {
    std::string png;
    // Receives `&png` as `to` and appends, so the data may come in several pieces.
    const auto append = [](void* to, void* data, int size) {
        static_cast<std::string*>(to)->append(static_cast<const char*>(data), std::size_t(size));
    };
    stbi_write_png_to_func(append, &png, width, height, 4, pixels.data(), width * 4);
    return png;
}
