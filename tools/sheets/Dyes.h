#pragma once

#include <cstdint>

/// Creatures share their drawings, but have different colours. Such drawings are painted in pure red, green,
/// blue and black, which stand for a creature's light, shade, belly and line colour. Each pixel is a mixture
/// of these. Sheets store it in three pictures, and the creatures' shader mixes the real colours accordingly.
///
/// Each function converts a drawing's pixel to the pixel of one of these pictures. If the drawing isn't
/// `dyed`, it keeps its own colours.
namespace Dyes {

/// The drawing's own colour. If it's dyed, only its alpha.
std::uint32_t Color(std::uint32_t pixel, bool dyed);
/// In red, how much of the pixel is line.
std::uint32_t Line(std::uint32_t pixel, bool dyed);
/// In red, green and blue, how much of the rest is light, shade and belly.
std::uint32_t Splat(std::uint32_t pixel, bool dyed);

} // namespace Dyes
