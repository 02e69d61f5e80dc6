#pragma once

#include "engine/core/Callback.h"
#include "models/economy/ShopData.h"

#include <memory>
#include <optional>
#include <string>

struct Sprite;

/// The arguments of ViewNames::ShopConfirm.
struct ShopConfirmData {
    std::string title = {};
    std::string desc = {};
    std::string rarity = {}; ///< Such as "Epic". If it's empty, there's no label for it.
    std::shared_ptr<const Sprite> sprite = nullptr;
    CurrencyAmount price = {};
    std::string verb = {}; ///< The button's text; "Buy" if it's empty.
    /// Set for items from the publisher's store. They are paid from the player's wallet, or on the store's
    /// web page if there is no wallet.
    std::optional<ShopItemOffer> storeItem = {};
    /// Called when the player agrees to the price on screen, with that price. Called at most once.
    Callback<const CurrencyAmount&> callback = {};
};
