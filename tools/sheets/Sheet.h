#pragma once

#include "Picture.h"

#include <filesystem>
#include <span>

/// A place on a page, in pixels from the top left.
struct Place {
    int page = 0, x = 0, y = 0;
};

/// Puts the drawings of one folder onto as few pages as they need.
namespace Sheet {

/// No page is wider or higher: every phone takes textures of this size.
constexpr int PageSize = 2048;
/// The outermost pixels of a sprite are repeated this far around it, and a page is divided into squares of
/// this size. So neighbours don't shine through, not even at a quarter of the size.
constexpr int Bleed = 4;

/// Where each drawing goes; never overlapping, `Bleed` included. Throws when one is larger than a page.
std::vector<Place> Arrange(std::span<const Drawing> drawings);

/// Writes pages as pictures beside a table that tells where everything lies.
///
/// "ui.json" is for sprites: each page has a picture and a table, "ui.png" and "ui.json", then "ui-2.png" and
/// so on.
///
/// "slime.atlas" is for skeletons, one table for all pages. Dyed pieces fill pages of three pictures each,
/// "slime_color.png", "slime_line.png" and "slime_splat0.png"; the other pages beside them have only the
/// first.
void Write(std::vector<Drawing> drawings, const std::filesystem::path& table);

} // namespace Sheet
