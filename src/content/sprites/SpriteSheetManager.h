#pragma once

#include "engine/core/Math.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// The description of a sprite sheet in a content pack. The textures are separate assets, and may be larger
/// or smaller than described here.
struct SpriteSheetInfo {
    struct Texture {
        std::string textureName;
        int width = 0;
        int height = 0;
    };
    struct Border {
        float x = 0, y = 0, z = 0, w = 0;
    };
    /// In pixels from the upper left of the texture, for the texture size above.
    struct Frame {
        std::string frameName;
        int texId = 0; ///< the index in `textures`
        float x = 0, y = 0, w = 0, h = 0;
        Border border; ///< left, bottom, right, top
    };

    std::string id;
    float ppu = 256; ///< pixels per unit of the world
    std::vector<Texture> textures;
    std::vector<Frame> spriteFrames;
    std::vector<std::string> alias; ///< other names of the sheet
    std::string packTag;
};

/// The sprite sheets of the content packs, by pack and ID: "vexo-vintrel/ui".
namespace SpriteSheetManager {

/// Reads a sheet's description. If the sheet is already known, it is only replaced if `overrides` is set.
void LoadSheet(std::string_view json, const std::string& packTag, bool overrides = false);

/// Null if there is no such sheet.
std::shared_ptr<const SpriteSheetInfo> GetSheetInfo(std::string_view name);
std::vector<std::shared_ptr<const SpriteSheetInfo>> GetAllSheetWithTag(std::string_view packTag);
/// Removes a pack's sheets. Sprites that were made from them stay valid.
void ReleaseSheetWithTag(std::string_view packTag);

} // namespace SpriteSheetManager
