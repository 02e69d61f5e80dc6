#include "content/sprites/LocalSpriteSheetCache.h"

#include "engine/core/Reflect.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteSheet.h"

#include <algorithm>
#include <ranges>

using SpritePtr = ISpriteSheetCache::SpritePtr;

/// Reads "gold coins:items/coin".
static bool ReadTag(void* value, std::string_view text) {
    auto& tag = *static_cast<SpriteTag*>(value);
    const std::size_t colon = text.find(':');
    const bool hasTags = colon != std::string_view::npos;
    tag.sprite = SpriteCatalogue::Find(text.substr(hasTags ? colon + 1 : 0));
    if (!tag.sprite) return false;
    tag.tags.clear();
    if (!hasTags) text = text.substr(text.rfind('/') + 1);
    for (const auto word : text.substr(0, colon) | std::views::split(' '))
        tag.tags.emplace_back(word.begin(), word.end());
    return true;
}

REFLECT(SpriteTag) {
    FIELDS(tags, sprite);
    type.TextForm(&ReadTag, nullptr);
}
REFLECT(LocalSpriteSheetCache, Component) {
    FIELDS(sprites, atlases);
}

bool SpriteTag::Matches(std::string_view id) const {
    return std::ranges::find(tags, id) != tags.end();
}

SpritePtr LocalSpriteSheetCache::GetSprite(std::string_view spriteName) const {
    if (const SpritePtr* remote = remoteSprites.Find(std::string(spriteName))) return *remote;
    const auto found =
        std::ranges::find_if(sprites, [&](const SpriteTag& tag) { return tag.Matches(spriteName); });
    return found == sprites.end() ? nullptr : found->sprite;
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

void LocalSpriteSheetCache::AddRemoteSprite(const SpritePtr& sprite, const std::string& spriteName) {
    if (!remoteSprites.Contains(spriteName)) remoteSprites[spriteName] = sprite;
}

std::vector<SpritePtr> LocalSpriteSheetCache::GetAll() const {
    std::vector<SpritePtr> all;
    for (const SpriteTag& tag : sprites) all.push_back(tag.sprite);
    for (const auto& [name, sprite] : remoteSprites) all.push_back(sprite);
    return all;
}
