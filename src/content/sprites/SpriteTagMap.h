#pragma once

#include "engine/core/Component.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct Sprite;

/// A sprite, and tags that also lead to it. Layouts write "gold coins:items/coin".
struct SpriteTag {
    std::vector<std::string> tags;
    std::shared_ptr<const Sprite> sprite;

    /// Whether `id` is one of the tags, the sprite's name "items/coin", or the end of that name, "coin".
    bool Matches(std::string_view id) const;
};

/// Packaged pictures that are found by an ID from the server, such as icons of currencies. DefaultAssets
/// lists them all.
class SpriteTagMap : public Component {
public:
    std::vector<SpriteTag> sprites;

    /// The first sprite that matches the ID; null if there is none.
    std::shared_ptr<const Sprite> Find(std::string_view id) const;
    /// Like Find, but returns the last sprite if there is no match.
    std::shared_ptr<const Sprite> FindOrLast(std::string_view id) const;
};
