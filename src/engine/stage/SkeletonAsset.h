#pragma once

#include "engine/animation/SkeletonAtlas.h"
#include "engine/animation/SkeletonData.h"
#include "engine/graphics/Material.h"

#include <memory>
#include <string>
#include <vector>

/// A skeleton ready to be shown: its data and the pictures of its pages. All figures that look alike share
/// one; whoever has the parts in memory fills one by hand.
struct SkeletonAsset {
    struct Page {
        std::shared_ptr<Texture> texture;
        std::shared_ptr<const Material> material = {}; ///< none for plain pictures
    };

    std::string name;
    std::shared_ptr<const SkeletonData> data;
    std::vector<Page> pages; ///< in the order of SkeletonData::pages
    /// The rows of the palette from which the pages' material dyes a figure, for materials that do so.
    std::vector<std::string> coats;
    /// Whether each slot's own colour says its row instead.
    bool slotsHaveCoats = false;

    /// The packaged skeleton of a path such as "skeletons/creature", read once. None, with the reason logged,
    /// when it can't be made. Besides what FORMAT.md describes, the file may say:
    ///
    ///     "scale": 0.0025                        what lengths are multiplied by, when the caller doesn't say
    ///     "atlas": "sheets/creatures.atlas"      else it lies beside the file, and has its name
    ///     "coats": {"beast": ["#F7A548", ...]}   dyes for pictures that are painted in dyes
    static std::shared_ptr<const SkeletonAsset> Load(const std::string& path, float scale = 0);

    /// The pictures of an atlas in a folder ("sheets/"), dyed from this palette if there is one.
    static std::vector<Page> LoadPages(const SkeletonAtlas& atlas, const std::string& folder,
                                       const std::shared_ptr<Texture>& palette);
};
