/*
 * Cuts loaded textures into sprites according to sheet descriptions, and looks those sprites up.
 * BakeSprites builds one map for each sheet and registers it under the ID and the aliases, and
 * SpriteSheetCache searches these maps. MultiSpriteSheetCache holds no sprites itself but passes
 * each question to its children. The descriptions must have passed the check in
 * SpriteSheetManager::LoadSheet, because frames index the textures here without another check.
 */
#include "content/sprites/SpriteSheetCache.h"

#include "content/sprites/SpriteSheetManager.h"
#include "engine/core/Log.h"
#include "engine/graphics/Sprite.h"

#include <ranges>

using SpritePtr = ISpriteSheetCache::SpritePtr;

/// Null if the frame isn't inside the texture or the sheet's scale is invalid.
static SpritePtr MakeSprite(const SpriteSheetInfo& sheet, const SpriteSheetInfo::Frame& frame,
                            const std::shared_ptr<Texture>& texture) {
    const auto& [name, width, height] = sheet.textures[static_cast<std::size_t>(frame.texId)];
    // A frame may touch the edge: x = 192 with w = 64 fits a width of 256. A width or height of 0
    // can't pass, so the division below never divides by zero.
    const bool isInside = frame.x >= 0 && frame.y >= 0 && frame.w > 0 && frame.h > 0 &&
                          frame.x + frame.w <= static_cast<float>(width) &&
                          frame.y + frame.h <= static_cast<float>(height);
    if (!isInside || !(sheet.ppu > 0)) return nullptr;
    // The texture may be larger or smaller than the sheet says, so everything in pixels is scaled.
    const Vec2 scale = texture->GetSize() / Vec2{static_cast<float>(width), static_cast<float>(height)};
    // Example: for a sheet of 1024 x 1024 and a texture of 512 x 512, `scale` is 0.5. A frame with
    // x = 200 and w = 100 becomes x = 100 and w = 50, and the pixels per unit are halved too, so
    // the sprite keeps its size in the world.
    return std::make_shared<Sprite>(Sprite{
        .name = frame.frameName,
        .texture = texture,
        .rect = {frame.x * scale.x, frame.y * scale.y, frame.w * scale.x, frame.h * scale.y},
        .pixelsPerUnit = sheet.ppu / Sprite::UnitsInWorld * scale.y,
        .border = Border{frame.border.x, frame.border.y, frame.border.z, frame.border.w} * scale.y,
    });
}

void SpriteSheetCache::BakeSprites(const std::vector<std::shared_ptr<const SpriteSheetInfo>>& infos,
                                   const std::map<std::string, std::shared_ptr<Texture>>& textures) {
    for (const auto& info : infos) {
        if (!info) continue;
        const auto baked = std::make_shared<Sheet>();
        for (const SpriteSheetInfo::Frame& frame : info->spriteFrames) {
            // `texId` is a valid index, since SpriteSheetManager rejects sheets with any other.
            const auto texture =
                textures.find(info->textures[static_cast<std::size_t>(frame.texId)].textureName);
            if (texture == textures.end() || !texture->second) continue;
            if (auto sprite = MakeSprite(*info, frame, texture->second)) {
                (*baked)[frame.frameName] = std::move(sprite);
            } else {
                Log::Warning("Skipped sprite {} of {}: invalid rectangle or scale", frame.frameName,
                             info->id);
            }
        }
        // Baking the same ID again replaces the whole sheet, while sprites already handed out live
        // on through their shared pointers. An alias that equals another sheet's name takes over
        // that entry.
        sheets[info->id] = baked;
        for (const std::string& alias : info->alias) sheets[alias] = baked;
    }
}

SpritePtr SpriteSheetCache::GetSprite(std::string_view atlasName, std::string_view spriteName) const {
    const auto* sheet = sheets.Find(std::string(atlasName));
    const SpritePtr* found = sheet ? (*sheet)->Find(std::string(spriteName)) : nullptr;
    return found ? *found : nullptr;
}

SpritePtr SpriteSheetCache::GetSprite(std::string_view spriteName) const {
    // If several sheets contain the name, the first one in the map's order wins.
    for (const auto& [name, sheet] : sheets) {
        if (const SpritePtr* found = sheet->Find(std::string(spriteName))) return *found;
    }
    return nullptr;
}

std::vector<SpritePtr> SpriteSheetCache::GetSprites(std::string_view atlasName) const {
    const auto* sheet = sheets.Find(std::string(atlasName));
    if (!sheet) return {};
    // The first star follows the pointer from Find, the second the shared pointer to the sheet.
    const auto sprites = **sheet | std::views::values;
    return {sprites.begin(), sprites.end()};
}

/// The first result that isn't empty, starting with the last child.
template <class Ask>
static auto AskAll(const std::vector<std::shared_ptr<const ISpriteSheetCache>>& childs, Ask ask)
    -> decltype(ask(*childs[0])) {
    for (const auto& child : childs | std::views::reverse) {
        auto answer = ask(*child);
        // A default answer is a null pointer or an empty list, so one comparison serves both kinds
        // of question.
        if (answer != decltype(answer)()) return answer;
    }
    // Also the result without children: `childs[0]` in the return type is never evaluated.
    return {};
}

SpritePtr MultiSpriteSheetCache::GetSprite(std::string_view atlasName, std::string_view spriteName) const {
    return AskAll(childs, [&](const auto& child) { return child.GetSprite(atlasName, spriteName); });
}
SpritePtr MultiSpriteSheetCache::GetSprite(std::string_view spriteName) const {
    return AskAll(childs, [&](const auto& child) { return child.GetSprite(spriteName); });
}
// Lists aren't merged. The last child that has sprites for this sheet supplies the whole list,
// whereas GetSprite falls back for each sprite.
std::vector<SpritePtr> MultiSpriteSheetCache::GetSprites(std::string_view atlasName) const {
    return AskAll(childs, [&](const auto& child) { return child.GetSprites(atlasName); });
}
