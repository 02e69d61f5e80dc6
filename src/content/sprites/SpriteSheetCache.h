#pragma once

#include "content/sprites/ISpriteSheetCache.h"
#include "engine/core/OrderedMap.h"

#include <map>
#include <string>

class Texture;
struct SpriteSheetInfo;

/// The sprites of some sheets.
class SpriteSheetCache : public ISpriteSheetCache {
public:
    /// Adds sheets, with their textures by name. A frame whose texture is missing is left out. Sheets that
    /// are none are passed over.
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

/// Asks several caches, the last one first.
class MultiSpriteSheetCache : public ISpriteSheetCache {
public:
    std::vector<std::shared_ptr<const ISpriteSheetCache>> childs;

    SpritePtr GetSprite(std::string_view atlasName, std::string_view spriteName) const override;
    SpritePtr GetSprite(std::string_view spriteName) const override;
    std::vector<SpritePtr> GetSprites(std::string_view atlasName) const override;
};
