#pragma once

#include "engine/core/Callback.h"
#include "models/economy/CurrencyAmount.h"

#include <memory>
#include <string>

struct Sprite;

/// What ViewNames::ShopConfirm is opened with: something that is paid for in the game.
struct ShopConfirmData {
    std::string title = {};
    std::string desc = {};
    std::string rarity = {}; ///< Such as "Epic"; no label without one.
    std::shared_ptr<const Sprite> sprite = nullptr;
    CurrencyAmount price = {};
    std::string verb = {}; ///< What the button says in place of "Buy".
    /// The player agrees to the price that he has seen. It is told once at most.
    Callback<const CurrencyAmount&> callback = {};
};
