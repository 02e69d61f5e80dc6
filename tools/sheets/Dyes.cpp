#include "Dyes.h"

#include <algorithm>

namespace {

constexpr std::uint32_t Opaque = 0xff000000;

struct Shares {
    explicit Shares(std::uint32_t pixel)
        : all(pixel >> 24)
        , light(pixel >> 16 & 255)
        , shaded(pixel >> 8 & 255)
        , belly(pixel & 255)
        , dyes(std::min(all, light + shaded + belly)) {}

    std::uint32_t all, light, shaded, belly, dyes;
};

} // namespace

std::uint32_t Dyes::Color(std::uint32_t pixel, bool dyed) {
    return dyed ? pixel & Opaque : pixel;
}

std::uint32_t Dyes::Line(std::uint32_t pixel, bool dyed) {
    if (!dyed) return Opaque;
    const Shares shares(pixel);
    // Around a drawing all is line, as its edge is, or the edge would fade towards another colour.
    const std::uint32_t line = shares.all ? 255 * (shares.all - shares.dyes) / shares.all : 255;
    return Opaque | line << 16;
}

std::uint32_t Dyes::Splat(std::uint32_t pixel, bool dyed) {
    const Shares shares(pixel);
    if (!dyed || !shares.dyes) return Opaque;
    const auto part = [&](std::uint32_t dye) { return std::min(255 * dye / shares.dyes, 255u); };
    return Opaque | part(shares.light) << 16 | part(shares.shaded) << 8 | part(shares.belly);
}
