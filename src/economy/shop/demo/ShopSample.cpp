/*
 * Fills two item views with made-up goods, one at its usual price and one on offer, and has two
 * methods that open the store and the lottery popup.
 */
#include "config/ViewNames.h"
#include "economy/shop/ShopItemView.h"
#include "engine/core/Reflect.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/StoreViewData.h"

/// Fills the shop page of the Widgets scene.
class ShopSample : public Component {
public:
    void GiveGems() {
        const StoreViewData gift{"Buy Gem For Other", "0x0000000000000000000000000000000000000b22"};
        UIManager::Instance()->Show(ViewNames::Store, {.initData = gift});
    }
    void OpenLottery() { UIManager::Instance()->Show(ViewNames::LotteryPopup); }

    Ref<ShopItemView> usual;
    Ref<ShopItemView> onOffer;

protected:
    void OnFirstFrame() override {
        UIManager::Instance(); // creates the UIManager, which contains the tooltips
        // Leaves the offer fields unset, which makes this the plain case beside `onOffer`.
        usual->Setup({.id = "potion",
                      .name = "Morning potion",
                      .description = "Stirred by an owl, by mistake.",
                      .amount = 3,
                      .price = {"gem", 25}});
        // The offer gives 8 tickets instead of 5, for 400 gold instead of 500. The text "+3" is
        // the difference between 8 and 5 but is written by hand, so it has to change with the
        // amounts.
        onOffer->Setup({.id = "ticket",
                        .name = "Bunch of tickets",
                        .description = "For everything that has a queue.",
                        .amount = 5,
                        .price = {"gold", 500},
                        .offerAmount = 8,
                        .offerPrice = CurrencyAmount{"gold", 400},
                        .offerText1 = "+3",
                        .offerText2 = "Only today"});
    }
};

REFLECT(ShopSample, Component) {
    FIELDS(usual, onOffer);
    METHODS(GiveGems, OpenLottery);
}
