#pragma once

#include "content/sprites/ISpriteSheetCache.h"
#include "content/sprites/SpriteTagMap.h"
#include "engine/core/OrderedMap.h"

#include <string>

/// A SpriteTagMap that can also be used like sprite sheets, and to which content packs can add sprites.
class LocalSpriteSheetCache : public SpriteTagMap, public ISpriteSheetCache {
public:
    /// The names of the sheets that it replaces.
    std::vector<std::string> atlases;

    /// Prefers added sprites to its own if both have this name.
    SpritePtr GetSprite(std::string_view spriteName) const override;
    SpritePtr GetSprite(std::string_view atlasName, std::string_view spriteName) const override;
    std::vector<SpritePtr> GetSprites(std::string_view atlasName) const override;
    /// Counts its own sprites first, then the added ones.
    SpritePtr GetByIndex(int index) const;
    /// The names by which GetSprite finds the sprites, in the same order.
    std::vector<std::string> GetNames() const;

    /// Does nothing if a sprite with this name was already added.
    void AddRemoteSprite(const SpritePtr& sprite, const std::string& spriteName);

private:
    std::vector<SpritePtr> GetAll() const;

    OrderedMap<std::string, SpritePtr> remoteSprites;
};
