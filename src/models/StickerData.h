#pragma once

#include <memory>
#include <string>

struct Sprite;

/// A sticker that a creature's owner shows when its condition comes true in a battle.
struct StickerData {
    std::string name;
    std::string condition;

    /// Also the name of its picture.
    std::string GetUuid() const { return condition + "_" + name; }
    std::shared_ptr<const Sprite> GetSprite() const;
    /// The condition in the player's language.
    std::string GetTrigger() const;
};
