/*
 * Parses sheet descriptions and keeps them in one static map, under the pack's tag and the sheet's
 * ID. LoadSheet is the only way in and checks the texture index of each frame, so users of a
 * stored sheet can rely on it.
 */
#include "content/sprites/SpriteSheetManager.h"

#include "engine/core/Log.h"
#include "engine/core/OrderedMap.h"
#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"

#include <algorithm>

REFLECT(SpriteSheetInfo::Texture) {
    FIELDS(textureName, width, height);
}
REFLECT(SpriteSheetInfo::Border) {
    FIELDS(x, y, z, w);
}
REFLECT(SpriteSheetInfo::Frame) {
    FIELDS(frameName, texId, x, y, w, h, border);
}
REFLECT(SpriteSheetInfo) {
    FIELDS(id, ppu, textures, spriteFrames, alias);
}

namespace SpriteSheetManager {

using InfoPtr = std::shared_ptr<const SpriteSheetInfo>;

static OrderedMap<std::string, InfoPtr> sheets;

void LoadSheet(std::string_view json, const std::string& packTag, bool overrides) {
    auto info = JsonRecord::Read<SpriteSheetInfo>(json);
    if (!info) return Log::Error("Can't read a sprite sheet of {}", packTag);
    const std::string name = packTag + "/" + info->id;
    // Comes before the frame check, so a repeated sheet is ignored without being checked.
    if (info->id.empty() || (sheets.Contains(name) && !overrides)) return;

    const auto hasTexture = [&](const SpriteSheetInfo::Frame& frame) {
        return frame.texId >= 0 && frame.texId < std::ssize(info->textures);
    };
    // One bad frame rejects the whole sheet, and an earlier one with this name stays. With two
    // textures, 0 and 1 are valid, -1 and 2 aren't.
    if (!std::ranges::all_of(info->spriteFrames, hasTexture))
        return Log::Error("Can't load sprite sheet {}: it has frames without a texture", name);
    // Not among the reflected fields, so it is set here. ReleaseSheetWithTag rebuilds the key from
    // it.
    info->packTag = packTag;
    sheets[name] = std::make_shared<SpriteSheetInfo>(std::move(*info));
}

InfoPtr GetSheetInfo(std::string_view name) {
    const InfoPtr* found = sheets.Find(std::string(name));
    return found ? *found : nullptr;
}

std::vector<InfoPtr> GetAllSheetWithTag(std::string_view packTag) {
    std::vector<InfoPtr> found;
    for (const auto& [name, info] : sheets) {
        if (info->packTag == packTag) found.push_back(info);
    }
    return found;
}

void ReleaseSheetWithTag(std::string_view packTag) {
    // Works on a separate list, so the map isn't changed while it is being walked.
    for (const InfoPtr& info : GetAllSheetWithTag(packTag)) sheets.Remove(info->packTag + "/" + info->id);
}

} // namespace SpriteSheetManager
