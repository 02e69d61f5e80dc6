#pragma once

#include "content/sprites/ISpriteSheetCache.h"
#include "content/sprites/SpriteTagMap.h"
#include "engine/core/OrderedMap.h"

#include <string>

/// A SpriteTagMap that also stands in for sprite sheets, and to which content packs add sprites.
class LocalSpriteSheetCache : public SpriteTagMap, public ISpriteSheetCache {
public:
    /// The sheets that it stands in for when one is asked for by name.
    std::vector<std::string> atlases;

    /// Of several with that name one that was added comes first.
    SpritePtr GetSprite(std::string_view spriteName) const override;
    SpritePtr GetSprite(std::string_view atlasName, std::string_view spriteName) const override;
    std::vector<SpritePtr> GetSprites(std::string_view atlasName) const override;
    /// Its own in their order, then the added ones.
    SpritePtr GetByIndex(int index) const;
    /// The ids by which GetSprite finds them, in the same order.
    std::vector<std::string> GetNames() const;

    /// Of several with one name the first stays.
    void AddRemoteSprite(const SpritePtr& sprite, const std::string& spriteName);

private:
    std::vector<SpritePtr> GetAll() const;

    OrderedMap<std::string, SpritePtr> remoteSprites;
};
