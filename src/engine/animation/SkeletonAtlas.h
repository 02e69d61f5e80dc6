#pragma once

#include "engine/core/Math.h"
#include "engine/core/OrderedMap.h"

#include <string>
#include <string_view>
#include <vector>

/// Where the pictures of skeletons lie in their textures, read from a text:
///
///     creature.png              a page, and its size in pixels
///     size: 1024, 1024
///     horn-01                   a picture on that page
///     at: 2, 2                  its upper left corner there
///     size: 128, 96             its own width and height, upright
///     rotated: true             if it lies there turned a quarter clockwise
///     original: 140, 100        its size before empty edges were trimmed,
///     offset: 4, 2              and what was trimmed at its left and at its top
///
/// Pages are named without ".png"; whoever draws finds their textures by these names.
class SkeletonAtlas {
public:
    struct Region {
        int page = 0;
        Vec2 at;
        Vec2 size;
        Vec2 original;
        Vec2 offset;
        bool rotated = false;

        /// The trimmed picture's part of the untrimmed one, from 0 to 1, y down.
        Rect GetPartOfOriginal() const;
    };

    /// Lines that make no sense are logged and skipped, with the picture they belong to.
    explicit SkeletonAtlas(std::string_view text = {});

    const std::vector<std::string>& Pages() const { return pages; }
    const Region* Find(const std::string& name) const { return regions.Find(name); }

    /// From a point of the untrimmed picture (0 to 1, y down) to its page (0 to 1, y down).
    Vec2 ToPage(const Region& region, Vec2 point) const;

private:
    std::vector<std::string> pages;
    std::vector<Vec2> pageSizes;
    OrderedMap<std::string, Region> regions;
};
