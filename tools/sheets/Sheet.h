#pragma once

#include "Picture.h"

#include <filesystem>
#include <span>

/// Where a drawing is: the page, and pixels from the page's upper left corner.
struct Place {
    int page = 0, x = 0, y = 0;
};

/// Packs drawings into a sprite sheet of one or more pages.
namespace Sheet {

/// The largest width and height of a page. Every phone supports textures of this size.
constexpr int PageSize = 2048;
/// The outermost pixels of a sprite are repeated this far around it, and positions are multiples of this
/// number. So neighbours never bleed into a sprite, not even at a quarter of its size.
constexpr int Bleed = 4;

/// Finds a place for each drawing. They don't overlap, including their `Bleed`. Throws if a drawing is larger
/// than a page.
std::vector<Place> Arrange(std::span<const Drawing> drawings);

/// Writes the pages as pictures, and a table of where each drawing is. The table's name decides the format:
///
/// - "ui.json" is for sprites. Each page has a table of its own: "ui.json", "ui-2.json" and so on.
/// - "slime.atlas" is for skeletons, and has all pages in one table. If any drawing is dyed, the dyed ones
///   come first, on pages of three pictures each: "slime_color.png", "slime_line.png" and "slime_splat0.png".
///   Pages with the other drawings have only the first of these.
void Write(std::vector<Drawing> drawings, const std::filesystem::path& table);

} // namespace Sheet
