#pragma once

#include <string>

/// A sticker that appears in a battle when its condition is met, such as "first_blood".
struct StickerData {
    std::string name;
    std::string condition;

    /// The sticker's id, which is also the name of its picture for DefaultAssets::GetSticker.
    std::string GetUuid() const { return condition + "_" + name; }
    /// The condition in the player's language.
    std::string GetConditionText() const;
};
