#include "Dyes.h"

#include <algorithm>

namespace {

constexpr std::uint32_t Opaque = 0xff000000;

/// The parts of a pixel in a dyed drawing, from 0 to 255. The line colour has the rest: `alpha` minus `dyes`.
struct Mixture {
    explicit Mixture(std::uint32_t pixel)
        : alpha(pixel >> 24)
        , light(pixel >> 16 & 255)
        , shaded(pixel >> 8 & 255)
        , belly(pixel & 255)
        , dyes(std::min(alpha, light + shaded + belly)) {}

    std::uint32_t alpha, light, shaded, belly, dyes;
};

} // namespace

std::uint32_t Dyes::Color(std::uint32_t pixel, bool dyed) {
    return dyed ? pixel & Opaque : pixel;
}

std::uint32_t Dyes::Line(std::uint32_t pixel, bool dyed) {
    if (!dyed) return Opaque;
    const Mixture mixture(pixel);
    // How much of the pixel's colour is line, not dye: up to 255, for line only. Transparent pixels count as
    // line, like the drawing's edge. Otherwise the edge would be blended with another colour.
    std::uint32_t line = 255;
    if (mixture.alpha) line = 255 * (mixture.alpha - mixture.dyes) / mixture.alpha;
    return Opaque | line << 16; // in the red channel
}

std::uint32_t Dyes::Splat(std::uint32_t pixel, bool dyed) {
    const Mixture mixture(pixel);
    if (!dyed || !mixture.dyes) return Opaque;
    const auto share = [&](std::uint32_t dye) { return std::min(255 * dye / mixture.dyes, 255u); };
    return Opaque | share(mixture.light) << 16 | share(mixture.shaded) << 8 | share(mixture.belly);
}
