#pragma once

#include <memory>
#include <string_view>
#include <vector>

struct Sprite;

/// Finds the pictures of cards, creatures and items by name. Available as Locator<ISpriteSheetCache>. Returns
/// null if there is no such picture.
struct ISpriteSheetCache {
    using SpritePtr = std::shared_ptr<const Sprite>;

    virtual ~ISpriteSheetCache() = default;

    virtual SpritePtr GetSprite(std::string_view atlasName, std::string_view spriteName) const = 0;
    /// Searches all sheets.
    virtual SpritePtr GetSprite(std::string_view spriteName) const = 0;
    /// All sprites of a sheet, in their order; empty if there is no such sheet.
    virtual std::vector<SpritePtr> GetSprites(std::string_view atlasName) const = 0;
};
