#pragma once

#include "engine/core/Math.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// What a content pack says of one of its sprite sheets. The pictures come apart, as assets named like the
/// textures, and may be larger or smaller than said here.
struct SpriteSheetInfo {
    struct Texture {
        std::string textureName;
        int width = 0;
        int height = 0;
    };
    struct Border {
        float x = 0, y = 0, z = 0, w = 0;
    };
    /// Counted in pixels from the upper left of the texture at the size above.
    struct Frame {
        std::string frameName;
        int texId = 0; ///< its place in `textures`
        float x = 0, y = 0, w = 0, h = 0;
        Border border; ///< left, bottom, right, top
    };

    std::string id;
    float ppu = 256; ///< pixels in a unit of the world
    std::vector<Texture> textures;
    std::vector<Frame> spriteFrames;
    std::vector<std::string> alias; ///< other names of the sheet
    std::string packTag;
};

/// The sheets of the content packs, by pack and id: "vexo-vintrel/ui".
namespace SpriteSheetManager {

/// Takes a sheet's description, JSON. One that is known already stays unless overridden.
void LoadSheet(std::string_view json, const std::string& packTag, bool overrides = false);

/// None when there is no such sheet.
std::shared_ptr<const SpriteSheetInfo> GetSheetInfo(std::string_view name);
std::vector<std::shared_ptr<const SpriteSheetInfo>> GetAllSheetWithTag(std::string_view packTag);
/// Forgets a pack's sheets. Sprites made from them stay.
void ReleaseSheetWithTag(std::string_view packTag);

} // namespace SpriteSheetManager
