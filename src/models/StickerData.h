#pragma once

#include <string>

/// A sticker that a creature's owner shows when its condition comes true in a battle.
struct StickerData {
    std::string name;
    std::string condition;

    /// Also the name of its picture, DefaultAssets::GetSticker.
    std::string GetUuid() const { return condition + "_" + name; }
    /// The condition in the player's language.
    std::string GetTrigger() const;
};
