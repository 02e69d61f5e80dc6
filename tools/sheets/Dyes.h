#pragma once

#include <cstdint>

/// Creatures of many colours share their drawings. These are painted in pure red where a creature has its
/// light colour, green for the shaded one, blue for the belly and black for lines; every pixel is a mixture
/// of the four. On a sheet the mixture is spread over three pictures, from which the creature's shader takes
/// it.
///
/// Each function gives one picture's pixel for a drawing's; drawings that aren't dyed keep their own colour.
namespace Dyes {

/// The colour that needs no dye.
std::uint32_t Color(std::uint32_t pixel, bool dyed);
/// Red: how much is line.
std::uint32_t Line(std::uint32_t pixel, bool dyed);
/// Red, green and blue: how much of the rest is light, shaded and belly.
std::uint32_t Splat(std::uint32_t pixel, bool dyed);

} // namespace Dyes
