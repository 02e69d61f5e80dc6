/*
 * Finds sprites by short IDs in a list whose order matters: Find returns the first match, and
 * FindOrLast falls back to the last entry. ReadTag builds an entry from its text form, and
 * SpriteTag::Matches decides whether an ID fits.
 */
#include "content/sprites/SpriteTagMap.h"

#include "engine/core/Reflect.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteSheet.h"

#include <algorithm>
#include <ranges>

/// Reads tags and a sprite in the form "gold coins:items/coin".
static bool ReadTag(void* value, std::string_view text) {
    auto& tag = *static_cast<SpriteTag*>(value);
    // The first colon separates the parts: "gold coins:items/coin" gives the tags "gold" and
    // "coins" and the sprite "items/coin". Without a colon, the whole text is the path.
    const std::size_t colon = text.find(':');
    const bool hasTags = colon != std::string_view::npos;
    const std::string_view spritePath = hasTags ? text.substr(colon + 1) : text;
    tag.sprite = SpriteCatalogue::Find(spritePath);
    tag.tags.clear();
    if (!hasTags) return tag.sprite != nullptr;
    for (const auto word : text.substr(0, colon) | std::views::split(' '))
        tag.tags.emplace_back(word.begin(), word.end());
    return tag.sprite != nullptr;
}

REFLECT(SpriteTag) {
    FIELDS(tags, sprite);
    type.TextForm(&ReadTag, nullptr);
}
REFLECT(SpriteTagMap, Component) {
    FIELDS(sprites);
}

bool SpriteTag::Matches(std::string_view id) const {
    if (std::ranges::find(tags, id) != tags.end()) return true;
    if (!sprite || id.empty() || !sprite->name.ends_with(id)) return false;
    // For "coin" in "items/coin" this is 10 - 4 = 6, and the character before it is a slash, so it
    // matches. "oin" gives 7, preceded by "c", and doesn't.
    const std::size_t folder = sprite->name.size() - id.size();
    return folder == 0 || sprite->name[folder - 1] == '/';
}

std::shared_ptr<const Sprite> SpriteTagMap::Find(std::string_view id) const {
    const auto found =
        std::ranges::find_if(sprites, [&](const SpriteTag& tag) { return tag.sprite && tag.Matches(id); });
    return found == sprites.end() ? nullptr : found->sprite;
}

std::shared_ptr<const Sprite> SpriteTagMap::FindOrLast(std::string_view id) const {
    const auto found = Find(id);
    return found || sprites.empty() ? found : sprites.back().sprite;
}
