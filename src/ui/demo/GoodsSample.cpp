/*
 * Fills rows with prices, balances and rewards on the first frame, and reacts to buttons that lock
 * an offer, count down or open popups. The popups get their contents as `initData` through
 * UIManager. Two counters last from one tap to the next: `left` for the number in the balloon, and
 * `wins` for how many rewards Win shows.
 */
#include "app/Main.h"
#include "config/ViewNames.h"
#include "content/sprites/SpriteTagMap.h"
#include "engine/core/Reflect.h"
#include "localization/LocText.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/CurrencyView.h"
#include "ui/goods/PriceView.h"
#include "ui/goods/RewardItemView.h"
#include "ui/goods/RewardPopupData.h"
#include "ui/goods/ShopConfirmData.h"
#include "ui/widgets/choices/AlertNumberController.h"
#include "ui/widgets/texts/BalloonTextController.h"
#include "ui/widgets/texts/TimeLeft.h"
#include "ui/widgets/triggers/UIGrayScale.h"

/// Fills the Widgets scene's page of prices and rewards.
class GoodsSample : public Component {
public:
    // `offer` is the grey-scale effect, so locking the offer means enabling it.
    void SetLocked(bool isLocked) { offer->SetEnabled(isLocked); }
    /// Shows the next number of a countdown, as in the last seconds of a turn.
    void Count() {
        balloon->SetText(std::to_string(left));
        // After 1 comes 10 again, so 0 is never shown.
        left = left > 1 ? left - 1 : 10;
    }

    /// Shows more rewards each time: one, three, eight and twenty.
    void Win() {
        static constexpr const char* things[] = {"gold_chest", "ticket",     "key",          "potion",
                                                 "energy",     "medal",      "gift",         "bonus_spin",
                                                 "egg",        "wood_chest", "silver_chest", "mystic_chest"};
        RewardPopupData data{.title = "Craft Successful",
                             .message = "Successfully crafted 1 Gear Level 2",
                             .currencies = {{"gold", 1'250'000}}};
        // The rewards pile up through these conditions. With `wins` at 2 there are three
        // currencies, two artifacts and three other things, which makes eight. At 3 it is three,
        // five and twelve, so twenty.
        if (wins > 0) data.currencies.insert(data.currencies.end(), {{"mvkx_in", 2500}, {"gem", 25}});
        if (wins > 1) data.artifacts = {{.id = "plant", .amount = 1}, {.id = "bug", .amount = 2}};
        // Adds to the artifacts that the condition above has just assigned, so the two must stay
        // in this order.
        if (wins > 2)
            data.artifacts.insert(
                data.artifacts.end(),
                {{.id = "beast", .amount = 1}, {.id = "bird", .amount = 1}, {.id = "dusk", .amount = 1}});
        // Indexed by `wins`, so it needs an entry for each of the four stages. No count may exceed
        // the twelve names in `things`.
        static constexpr int thingCounts[] = {0, 0, 3, 12};
        for (int i = 0; i < thingCounts[wins]; ++i) data.others.push_back({"item", {things[i], 3}});
        wins = (wins + 1) % 4; // each of four wins shows more prizes than the one before
        Show(data);
    }
    /// Shows a popup without rewards, and another one after it.
    void WinMuch() {
        Show({.success = false, .centerMessage = "The upgrade has failed."});
        Show({.bonusSpin = 2});
    }
    void Buy() {
        // Hides the member `offer` within this method.
        const ShopConfirmData offer{.title = "Wave",
                                    .desc = "A sticker for the start of a battle.",
                                    .rarity = "epic",
                                    .sprite = UIHelper::Assets().shopIcons->Find("gift"),
                                    .price = {"gem", 160}};
        UIManager::Instance()->Show(ViewNames::ShopConfirm, {.initData = offer});
    }

    Ref<TimeLeft> timeLeft;
    Ref<PriceView> price;
    Ref<PriceView> tooMuch;
    Ref<SceneObject> prices;
    Ref<SceneObject> balances;
    Ref<SceneObject> rewards;
    Ref<UIGrayScale> offer;
    Ref<BalloonTextController> balloon;
    Ref<AlertNumberController> alert;
    Ref<AlertNumberController> dot;

protected:
    void OnFirstFrame() override {
        UIManager::Instance(); // creates the layer for tooltips
        const auto add = [](SceneObject* row, const CurrencyAmount& price) {
            UIHelper::New<CurrencyView>("Components/CurrencyView", row)->Setup(price);
        };
        // The first element names its type so that the compiler can deduce the list's type. The
        // others can then be plain braces.
        for (const CurrencyAmount& price : {CurrencyAmount{"gold", 0}, {"mvkx_in", 2500}, {"gem", 25}})
            add(prices, price);
        for (const CurrencyAmount& balance : {CurrencyAmount{"gold", 9'999'999}, {"zlt", 12'345'678}})
            add(balances, balance);
        for (const RewardInfo& reward : {RewardInfo{"currency", {"gold", 1}},
                                         {"currency", {"mvkx", 2500}},
                                         {"artifact", {"plant", 1}},
                                         {"chest", {"gold_chest", 1}},
                                         {"item", {"ticket", 9'999'999}},
                                         {"item", {"unknown", 3}}})
            UIHelper::New<RewardItemView>("Components/RewardItemView", rewards)->Setup(reward);
        alert->SetNumber(9);
        dot->SetDot(true);
        // Shows 10 right away and leaves 9 for the first tap.
        Count();
        static constexpr LocText::Text ends{"locid.sample.ends", "Ends in {d}"};
        // The end is 75 seconds after the server's time as Main gives it, not the device's. The
        // text is passed along with its {d} still in place.
        timeLeft->Show(Date::FromSeconds(Main::TrustedServerUnixTimeS() + 75), ends());
        price->Show({"gem", 25});
        tooMuch->Show({"gold", 9'999'999});
    }

private:
    static void Show(const RewardPopupData& data) {
        UIManager::Instance()->Show(ViewNames::RewardPopup, {.initData = data});
    }

    int left = 10;
    int wins = 0;
};

REFLECT(GoodsSample, Component) {
    FIELDS(prices, balances, rewards, offer, balloon, timeLeft, price, tooMuch, alert, dot);
    METHODS(SetLocked, Count, Win, WinMuch, Buy);
}
