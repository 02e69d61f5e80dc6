/*
 * Registers the data of the game's shop, the booster, the store and the lottery, and works out how
 * much a store offer gives. The bonus text is the difference between the total and the normal
 * quantity, so both follow the same rounding.
 */
#include "models/economy/ShopData.h"

#include "engine/core/Reflect.h"
#include "engine/data/NumberText.h"
#include "localization/LocText.h"
#include "models/StateModel.h"

REFLECT(ShopItem) {
    FIELDS(id, name, description, amount, price, offerAmount, offerPrice, offerText1, offerText2);
}
REFLECT(ShopData) {
    FIELDS(items, updatedAt);
}
REFLECT(BoosterData) {
    FIELDS(validUntil, price, updatedAt);
}
REFLECT(ShopItemOffer::ItemInfo) {
    FIELDS(sku, type, name, quantity, description, price);
}
REFLECT(ShopItemOffer::OfferInfo) {
    FIELDS(bonus, quantityLeft);
}
REFLECT(ShopItemOffer) {
    FIELDS(item, offer);
}
REFLECT(StoreData) {
    FIELDS(items, recipientId, updatedAt);
}
REFLECT(LotteryTickets) {
    FIELDS(numbers, totalTickets);
}

bool BoosterData::IsOutdated() const {
    return StateModel::IsOutdated(updatedAt, 120);
}
bool StoreData::IsOutdated() const {
    return StateModel::IsOutdated(updatedAt, 60);
}

int ShopItemOffer::TotalQuantity() const {
    if (!offer || offer->quantityLeft == 0) return item.quantity;
    // A bonus of 0.15 on 100 gives 114.99999999999999 in floating point, which the cast alone
    // would cut to 114. Rounding first gives 115, and BonusText then shows 15.
    return static_cast<int>(NumberText::Round((offer->bonus + 1) * item.quantity));
}

std::string ShopItemOffer::BonusText() const {
    return HasOfferLeft() ? LocText::ShopBonus({TotalQuantity() - item.quantity}) : "";
}
