#pragma once

#include "content/sprites/ISpriteSheetCache.h"
#include "engine/core/Component.h"
#include "engine/core/OrderedMap.h"

#include <string>

/// A sprite and what it can be asked for by. Layouts write it as "gold coins:items/coin"; without names it is
/// called like its file.
struct SpriteTag {
    std::vector<std::string> tags;
    std::shared_ptr<const Sprite> sprite;

    bool Matches(std::string_view id) const;
};

/// A family of sprites that comes with the client, such as the icons of currencies; see DefaultAssets.
/// Content packs may add more.
class LocalSpriteSheetCache : public Component, public ISpriteSheetCache {
public:
    std::vector<SpriteTag> sprites;
    /// The sheets that it stands in for when one is asked for by name.
    std::vector<std::string> atlases;

    /// Of several with that name one that was added comes first.
    SpritePtr GetSprite(std::string_view spriteName) const override;
    SpritePtr GetSprite(std::string_view atlasName, std::string_view spriteName) const override;
    std::vector<SpritePtr> GetSprites(std::string_view atlasName) const override;
    /// Its own in their order, then the added ones.
    SpritePtr GetByIndex(int index) const;

    /// Of several with one name the first stays.
    void AddRemoteSprite(const SpritePtr& sprite, const std::string& spriteName);

private:
    std::vector<SpritePtr> GetAll() const;

    OrderedMap<std::string, SpritePtr> remoteSprites;
};
