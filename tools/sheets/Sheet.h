#pragma once

#include "Picture.h"

#include <span>

/// A place on a page, in pixels from the top left.
struct Place {
    int page = 0, x = 0, y = 0;
};

/// Puts the drawings of one folder onto as few pages as they need.
namespace Sheet {

/// No page is wider or higher: every phone takes textures of this size.
constexpr int PageSize = 2048;
/// The outermost pixels of a sprite are repeated this far around it, so that neighbours never shine through.
constexpr int Bleed = 2;

/// Where each drawing goes; never overlapping, `Bleed` included. Throws when one is larger than a page.
std::vector<Place> Arrange(std::span<const Drawing> drawings);

/// Writes each page as a picture and a table of its sprites: "stem.png" and "stem.json", then "stem-2.png"
/// and so on. Pages of an earlier run that are no longer needed are removed.
///
/// With dyed drawings among them, a page is three pictures ("stem_color.png", "stem_line.png",
/// "stem_splat0.png") and "stem.atlas" tells skeletons where everything lies.
void Write(std::span<const Drawing> drawings, const std::string& stem);

} // namespace Sheet
