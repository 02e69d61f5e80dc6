#pragma once

#include "store/StoreAction.h"

#include <string>

// The player's currencies, stickers, artifacts and gears, and the shop
namespace StoreActions {

ActionPtr GetCurrencies();
ActionPtr ConvertCurrency(const std::string& from, int amount, const std::string& to);
ActionPtr GetWithdrawHistory();
ActionPtr WithdrawToken(const std::string& itemId, int amount, const std::string& recipientAddress);

ActionPtr GetShopStickers();
ActionPtr GetOwnedStickers();
ActionPtr BuySticker(const std::string& condition, const std::string& name);
/// Chooses the sticker that the player shows for a condition, which is an event in battles.
ActionPtr ActiveSticker(const std::string& condition, const std::string& name);
ActionPtr DeactiveSticker(const std::string& condition);

/// Loads what the store sells to `recipientId`; by default, to the player.
ActionPtr Store_GetItems(const std::string& recipientId = "");
ActionPtr StoreOrderItem(const std::string& sku, const std::string& recipient);

ActionPtr Artifact_GetList();
ActionPtr Artifact_Upgrade(const std::string& id);
ActionPtr Artifact_Recharge(const std::string& id);

ActionPtr Gear_GetList(int offset, int limit);
ActionPtr Gear_Upgrade(const std::string& firstGearID, const std::string& secondGearID);
ActionPtr Gear_Craft(const std::string& gearType, int targetLevel);

} // namespace StoreActions
