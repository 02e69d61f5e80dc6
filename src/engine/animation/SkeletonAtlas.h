#pragma once

#include "engine/core/Math.h"
#include "engine/core/OrderedMap.h"

#include <string>
#include <string_view>
#include <vector>

/// The positions of skeletons' pictures in their textures, read from a text:
///
///     creature.png              a page, followed by its size in pixels
///     size: 1024, 1024
///     horn-01                   a picture on that page
///     at: 2, 2                  its upper left corner there
///     size: 128, 96             its own width and height, upright
///     rotated: true             if it is stored rotated clockwise by 90 degrees
///     original: 140, 100        its size before empty edges were trimmed,
///     offset: 4, 2              and how much was trimmed at the left and at the top
///
/// Pages() returns the names without ".png". Callers load the textures themselves.
class SkeletonAtlas {
public:
    struct Region {
        int page = 0;
        Vec2 at;
        Vec2 size;
        Vec2 original;
        Vec2 offset;
        bool rotated = false;

        /// The part of the untrimmed picture that was kept, from 0 to 1, with y pointing down.
        Rect GetPartOfOriginal() const;
    };

    /// Logs and skips pictures with invalid lines or without a valid rectangle on a page.
    explicit SkeletonAtlas(std::string_view text = {});

    const std::vector<std::string>& Pages() const { return pages; }
    const Region* Find(const std::string& name) const { return regions.Find(name); }

    /// Converts a point of the untrimmed picture to one of its page, both from 0 to 1 with y pointing down.
    Vec2 ToPage(const Region& region, Vec2 point) const;

private:
    std::vector<std::string> pages;
    std::vector<Vec2> pageSizes;
    OrderedMap<std::string, Region> regions;
};
