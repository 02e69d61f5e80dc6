/*
 * Presents two sources as one pool: the tagged sprites inherited from SpriteTagMap, and those
 * added through AddRemoteSprite. Sheet names only decide whether a request is answered; they don't
 * divide the pool. GetAll and GetNames must walk both sources in the same order, so that an index
 * means the same sprite in each.
 */
#include "content/sprites/LocalSpriteSheetCache.h"

#include "engine/core/Reflect.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteSheet.h"

#include <algorithm>
#include <ranges>

using SpritePtr = ISpriteSheetCache::SpritePtr;

REFLECT(LocalSpriteSheetCache, SpriteTagMap) {
    FIELDS(atlases);
}

// Added sprites need the exact name, while Find also accepts tags and the end of a name.
SpritePtr LocalSpriteSheetCache::GetSprite(std::string_view spriteName) const {
    const SpritePtr* remote = remoteSprites.Find(std::string(spriteName));
    return remote ? *remote : Find(spriteName);
}

SpritePtr LocalSpriteSheetCache::GetSprite(std::string_view atlasName, std::string_view spriteName) const {
    return std::ranges::find(atlases, atlasName) == atlases.end() ? nullptr : GetSprite(spriteName);
}

std::vector<SpritePtr> LocalSpriteSheetCache::GetSprites(std::string_view atlasName) const {
    return std::ranges::find(atlases, atlasName) == atlases.end() ? std::vector<SpritePtr>() : GetAll();
}

SpritePtr LocalSpriteSheetCache::GetByIndex(int index) const {
    const std::vector<SpritePtr> all = GetAll();
    return index >= 0 && index < std::ssize(all) ? all[static_cast<std::size_t>(index)] : nullptr;
}

std::vector<std::string> LocalSpriteSheetCache::GetNames() const {
    std::vector<std::string> names;
    for (const SpriteTag& tag : sprites) {
        const std::string& path = tag.sprite->name;
        // Without a slash, `rfind` gives npos and adding 1 wraps to 0, so the whole name is kept.
        // "items/coin" gives "coin".
        const std::string fileName = path.substr(path.rfind('/') + 1);
        names.push_back(tag.tags.empty() ? fileName : tag.tags.front());
    }
    for (const auto& [name, sprite] : remoteSprites) names.push_back(name);
    return names;
}

void LocalSpriteSheetCache::AddRemoteSprite(const SpritePtr& sprite, const std::string& spriteName) {
    if (!remoteSprites.Contains(spriteName)) remoteSprites[spriteName] = sprite;
}

std::vector<SpritePtr> LocalSpriteSheetCache::GetAll() const {
    std::vector<SpritePtr> all;
    for (const SpriteTag& tag : sprites) all.push_back(tag.sprite);
    for (const auto& [name, sprite] : remoteSprites) all.push_back(sprite);
    return all;
}
