#pragma once

#include "engine/animation/SkeletonAtlas.h"
#include "engine/animation/SkeletonData.h"
#include "engine/graphics/Material.h"

#include <memory>
#include <string>
#include <vector>

/// A skeleton ready to be shown: its data and the pictures of its pages. Figures that look alike share one.
/// Code that has the parts in memory can also create an asset itself.
struct SkeletonAsset {
    struct Page {
        std::shared_ptr<Texture> texture;
        std::shared_ptr<const Material> material = {}; ///< null for plain pictures
    };

    std::string name;
    std::shared_ptr<const SkeletonData> data;
    std::vector<Page> pages; ///< in the order of SkeletonData::pages
    /// Names of the colour schemes. Each is a row of the palette with which the pages' material colours a
    /// figure. Empty for plain pictures.
    std::vector<std::string> coats;
    /// Whether each slot's own colour selects a row of the palette, instead of one row for the whole figure.
    bool slotsHaveCoats = false;

    /// Returns the packaged skeleton with a path such as "skeletons/creature", which all its users share.
    /// If it can't be read, logs the reason and returns null. In addition to what FORMAT.md describes, the
    /// file may have:
    ///
    ///     "scale": 0.0025                        factor for all lengths, unless the caller gives one
    ///     "atlas": "sheets/creatures.atlas"      by default, the file's own path with this extension
    ///     "coats": {"beast": ["#F7A548", ...]}   palettes, for pictures that are painted in palette colours
    static std::shared_ptr<const SkeletonAsset> Load(const std::string& path, float scale = 0);

    /// Loads the pictures of an atlas from a folder ("sheets/"). If there's a palette, it colours them.
    static std::vector<Page> LoadPages(const SkeletonAtlas& atlas, const std::string& folder,
                                       const std::shared_ptr<Texture>& palette);
};
