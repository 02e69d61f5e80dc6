#pragma once

#include <memory>
#include <string_view>
#include <vector>

struct Sprite;

/// Where views find the pictures of cards, creatures and items by name: Locator<ISpriteSheetCache>. What
/// isn't there is none.
struct ISpriteSheetCache {
    using SpritePtr = std::shared_ptr<const Sprite>;

    virtual ~ISpriteSheetCache() = default;

    virtual SpritePtr GetSprite(std::string_view atlasName, std::string_view spriteName) const = 0;
    /// From any sheet.
    virtual SpritePtr GetSprite(std::string_view spriteName) const = 0;
    /// All of a sheet in their order. None without such a sheet.
    virtual std::vector<SpritePtr> GetSprites(std::string_view atlasName) const = 0;
};
