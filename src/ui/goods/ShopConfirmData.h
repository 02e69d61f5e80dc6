#pragma once

#include "engine/core/Callback.h"
#include "models/economy/ShopData.h"

#include <memory>
#include <optional>
#include <string>

struct Sprite;

/// What ViewNames::ShopConfirm is opened with.
struct ShopConfirmData {
    std::string title = {};
    std::string desc = {};
    std::string rarity = {}; ///< Such as "Epic"; no label without one.
    std::shared_ptr<const Sprite> sprite = nullptr;
    CurrencyAmount price = {};
    std::string verb = {}; ///< What the button says in place of "Buy".
    /// Of the maker's store: paid from the player's wallet, or on the store's web page by who has none.
    std::optional<ShopItemOffer> storeItem = {};
    /// The player agrees to the price that he has seen. It is told once at most.
    Callback<const CurrencyAmount&> callback = {};
};
