#pragma once

#include "engine/core/Component.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct Sprite;

/// A sprite and the ids by which it is found, besides its own name. Layouts write "gold coins:items/coin".
struct SpriteTag {
    std::vector<std::string> tags;
    std::shared_ptr<const Sprite> sprite;

    /// "items/coin" is called both so and "coin".
    bool Matches(std::string_view id) const;
};

/// A family of pictures that come with the client and are found by an id from the server, such as the icons
/// of currencies; see DefaultAssets.
class SpriteTagMap : public Component {
public:
    std::vector<SpriteTag> sprites;

    /// The first that goes by that id; none when there is none.
    std::shared_ptr<const Sprite> Find(std::string_view id) const;
    /// The last one stands for whatever isn't listed.
    std::shared_ptr<const Sprite> FindOrLast(std::string_view id) const;
};
