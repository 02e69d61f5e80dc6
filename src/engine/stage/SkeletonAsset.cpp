/*
 * Loads skeletons from packaged files and shares them among their users. Load looks for a living
 * asset first; otherwise Read parses the JSON and the atlas, builds the skeleton data and loads a
 * picture for each page. If the file lists coats, they become the rows of a palette texture, and
 * every page gets a material that uses it. A text form lets reflected properties name a skeleton
 * by its path.
 */
#include "engine/stage/SkeletonAsset.h"

#include "engine/animation/SkeletonBuilder.h"
#include "engine/animation/SkeletonReader.h"
#include "engine/core/Colors.h"
#include "engine/core/Reflect.h"
#include "engine/core/Resources.h"
#include "engine/graphics/MeshData.h"
#include "engine/graphics/Picture.h"

#include <map>

namespace {

/// The content of a skeleton file: the artist's data, and fields that only this engine uses.
struct SkeletonFile : SampleSkeletonData {
    float scale = 1;
    std::string atlas;
    /// Rows of the palette, with colours in the order that the shader expects.
    OrderedMap<std::string, std::vector<std::string>> coats;
};

std::shared_ptr<Texture> MakePalette(const SkeletonFile& file) {
    // One row for each coat, as wide as the longest: coats of 3 and 5 colours give a picture of 5
    // by 2. Starting at 1 keeps the width valid if all lists are empty.
    std::size_t width = 1;
    for (const auto& [name, colors] : file.coats) width = std::max(width, colors.size());
    Picture picture(static_cast<int>(width), static_cast<int>(file.coats.Count()));
    int row = 0;
    for (const auto& [name, colors] : file.coats) {
        for (std::size_t i = 0; i < colors.size(); ++i) {
            Color color;
            // An unreadable colour is only reported; the rest of the palette is still made.
            if (!Colors::Read(colors[i], color))
                Log::Warning("Coat {} of {}: {} isn't a colour", name, file.name, colors[i]);
            const Color32 bytes = color;
            std::copy_n(&bytes.r, 4, picture.At(static_cast<int>(i), row));
        }
        ++row;
    }
    // Not smoothed, because blending neighbouring texels would mix unrelated colours or coats.
    return Texture::Create(std::move(picture), {.format = Texture::Format::Data, .smooth = false});
}

std::shared_ptr<Texture> LoadPicture(const std::string& path) {
    auto texture = Texture::Load(path, {.shrinks = true});
    texture->ReadAhead();
    return texture;
}

/// Loads PAGE.png. With a palette, loads PAGE_color.png instead, and the masks PAGE_line.png and
/// PAGE_splat0.png if they exist.
SkeletonAsset::Page LoadPage(const std::string& page, const std::shared_ptr<Texture>& palette) {
    if (!palette) return {.texture = LoadPicture(page + ".png")};
    const auto material = Material::Create("Custom/Texture Splatting Palette");
    for (const auto& [name, ending] : {std::pair("_LineTex", "_line.png"), {"_Splat0Tex", "_splat0.png"}}) {
        const std::string file = page + ending;
        const bool exists = !Resources::Locate(file).empty();
        // Masks are optional. If one is missing, its texture is simply not set on the material.
        if (exists) material->SetTexture(name, LoadPicture(file));
    }
    material->SetTexture("_SwapTex", palette);
    return {.texture = LoadPicture(page + "_color.png"), .material = material};
}

std::shared_ptr<const SkeletonAsset> Read(const std::string& path, float scale) {
    const auto text = Resources::Read(path + ".json");
    // A missing file and one that can't be parsed both leave `file` empty, so the check below
    // handles them alike.
    const auto file = text ? JsonRecord::Read<SkeletonFile>(*text, SkeletonReader::Rules()) : std::nullopt;
    if (!file) {
        Log::Error("Can't read skeleton {}", path);
        return nullptr;
    }
    const std::string atlasPath = file->atlas.empty() ? path + ".atlas" : file->atlas;
    // An atlas that can't be read counts as empty text, which leaves the decision to the builder.
    const SkeletonAtlas atlas(Resources::Read(atlasPath).value_or(""));
    auto asset = std::make_shared<SkeletonAsset>();
    asset->name = file->name;
    // A positive scale from the caller wins over the file's, which is 1 unless given.
    asset->data = SkeletonBuilder::Build(*file, atlas, scale > 0 ? scale : file->scale);
    if (!asset->data) return nullptr;

    const auto palette = file->coats.IsEmpty() ? nullptr : MakePalette(*file);
    // Runs through the coats in the same order as MakePalette, so that a name's index here is its
    // row in the palette.
    for (const auto& [name, colors] : file->coats) asset->coats.push_back(name);
    // Pages are looked up beside the atlas: "sheets/creatures.atlas" gives "sheets/". Without a
    // slash, rfind returns npos, and adding 1 wraps to 0, which gives an empty folder.
    asset->pages = SkeletonAsset::LoadPages(atlas, atlasPath.substr(0, atlasPath.rfind('/') + 1), palette);
    return asset;
}

/// Lets layouts refer to skeletons by path.
const TextForm<std::shared_ptr<const SkeletonAsset>> assetText(
    [](void* value, std::string_view path) {
        auto& asset = *static_cast<std::shared_ptr<const SkeletonAsset>*>(value);
        asset = path.empty() ? nullptr : SkeletonAsset::Load(std::string(path));
        // An empty path is valid and means no skeleton. A failed load returns false, but the value
        // has already been replaced by null.
        return path.empty() || asset;
    },
    [](const void* value) {
        const auto& asset = *static_cast<const std::shared_ptr<const SkeletonAsset>*>(value);
        return asset ? asset->name : std::string();
    });

} // namespace

REFLECT(SkeletonFile, SampleSkeletonData) {
    FIELDS(scale, atlas, coats);
}

std::shared_ptr<const SkeletonAsset> SkeletonAsset::Load(const std::string& path, float scale) {
    // Weak pointers let an asset go with its last user; the next Load then reads it again. The key
    // holds the scale as requested, so 0 and an explicit scale are separate entries even if the
    // file specifies that same scale.
    static std::map<std::pair<std::string, float>, std::weak_ptr<const SkeletonAsset>> known;
    auto& entry = known[{path, scale}];
    auto asset = entry.lock();
    if (!asset) {
        asset = Read(path, scale);
        // After a failure this stores an empty pointer, so the next call tries again.
        entry = asset;
    }
    return asset;
}

std::vector<SkeletonAsset::Page> SkeletonAsset::LoadPages(const SkeletonAtlas& atlas,
                                                          const std::string& folder,
                                                          const std::shared_ptr<Texture>& palette) {
    std::vector<Page> pages;
    for (const std::string& page : atlas.Pages()) pages.push_back(LoadPage(folder + page, palette));
    return pages;
}
