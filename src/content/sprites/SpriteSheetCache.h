#pragma once

#include "content/sprites/ISpriteSheetCache.h"
#include "engine/core/OrderedMap.h"

#include <map>
#include <string>

class Texture;
struct SpriteSheetInfo;

/// The sprites of several sheets.
class SpriteSheetCache : public ISpriteSheetCache {
public:
    /// Adds sheets, with their textures by name. Skips frames whose texture is missing, and null sheets.
    void BakeSprites(const std::vector<std::shared_ptr<const SpriteSheetInfo>>& sheets,
                     const std::map<std::string, std::shared_ptr<Texture>>& textures);

    SpritePtr GetSprite(std::string_view atlasName, std::string_view spriteName) const override;
    SpritePtr GetSprite(std::string_view spriteName) const override;
    std::vector<SpritePtr> GetSprites(std::string_view atlasName) const override;

private:
    using Sheet = OrderedMap<std::string, SpritePtr>;

    /// By name and by alias.
    OrderedMap<std::string, std::shared_ptr<const Sheet>> sheets;
};

/// Searches several caches, starting with the last one.
class MultiSpriteSheetCache : public ISpriteSheetCache {
public:
    std::vector<std::shared_ptr<const ISpriteSheetCache>> childs;

    SpritePtr GetSprite(std::string_view atlasName, std::string_view spriteName) const override;
    SpritePtr GetSprite(std::string_view spriteName) const override;
    std::vector<SpritePtr> GetSprites(std::string_view atlasName) const override;
};
