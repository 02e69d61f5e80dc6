/*
 * Handles both ways to get the premium pass, which end in the same purchase request. With a code,
 * the request goes out directly; without one, the passes are read again first and the purchase
 * continues only at the agreed price. FillData keeps the price, the button and its label in line
 * with the store and with the text in the input field. All requests go through one ServerChange,
 * whose busy state also tells FillData whether a purchase may be under way here.
 */
#include "economy/pass/BuyBattlePassView.h"

#include "config/ViewNames.h"
#include "economy/pass/PassClaim.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"
#include "engine/data/Letters.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "localization/texts/WalletTexts.h"
#include "models/economy/CurrencyData.h"
#include "store/GameServerAPI.h"
#include "store/actions/RewardActions.h"
#include "store/actions/ShopActions.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/PriceView.h"
#include "ui/goods/RewardPopupData.h"

REFLECT(BuyBattlePassView, BaseUIView) {
    FIELDS(costView, inputRedeem, buttonSubmit);
    METHODS(OnSubmit, FillData);
}

void BuyBattlePassView::OnFirstFrame() {
    Follow<UserBattlePassesData, CurrencyData>(this, &BuyBattlePassView::FillData);
}

void BuyBattlePassView::OnBeforeShow(const Any&) {
    inputRedeem->SetTextSilently("");
    const auto state = GameServerAPI::Store();
    if (state->GetBattlePass()->IsOutdated()) GameServerAPI::Dispatch(StoreActions::BattlePass_Get());
    if (state->GetCurrencies()->IsOutdated()) GameServerAPI::Dispatch(StoreActions::GetCurrencies());
    // If nothing is outdated, no request goes out that would change the store, so the view has to
    // be filled explicitly.
    FillData();
}

std::string BuyBattlePassView::GetCode() const {
    // Trimming makes an input of nothing but spaces count as no code, which leads to a normal
    // purchase.
    return std::string(Letters::Trim(inputRedeem->GetText()));
}

void BuyBattlePassView::FillData() {
    static constexpr LocText::Text redeem{"locid.pass.redeem", "Redeem code"};
    const auto passes = GameServerAPI::Store()->GetBattlePass();
    const UserBattlePass* pass = passes->GetPass(BattlePassType::premium);
    // This closes the view if the pass turns out to be owned already, for example after the reload
    // that OnBeforeShow starts.
    if (pass && pass->owned && !change.IsBusy()) return Hide(); // after a purchase here, OnBought does that
    const bool hasCode = !GetCode().empty();
    // A code replaces the payment, so the price is shown as 0. This has to happen before the check
    // below, which asks costView about the price it was last given.
    if (pass) costView->Show({pass->cost.id, hasCode ? 0 : pass->cost.amount});
    buttonSubmit->SetInteractable(pass && costView->IsAffordable());
    Inside<Label>(*buttonSubmit).SetText(hasCode ? redeem() : LocText::Get("locid.buy"));
}

void BuyBattlePassView::OnSubmit() {
    if (!GetCode().empty()) return Buy();
    // The price is copied at the moment of the click. The reload can trigger FillData, which
    // overwrites the one in costView, and a later comparison would then always find the new price
    // equal to itself.
    const auto onPriceRead = [this, agreed = costView->GetPrice()] { OnPriceRead(agreed); };
    change.Send({StoreActions::BattlePass_Get()}, {this, onPriceRead});
}

void BuyBattlePassView::OnPriceRead(const CurrencyAmount& agreed) {
    const auto passes = GameServerAPI::Store()->GetBattlePass();
    const UserBattlePass* pass = passes->GetPass(BattlePassType::premium);
    // If the player agreed to 500 and the reload brings 600, nothing is bought and a toast
    // explains why. The same happens if the premium pass is gone.
    const bool isSamePrice = pass && pass->cost == agreed;
    if (isSamePrice) {
        Buy();
    } else {
        ToastHelper::Show(LocText::Wallet::PriceChanged());
    }
}

void BuyBattlePassView::Buy() {
    change.Send({StoreActions::BattlePass_Buy(BattlePassType::premium, GetCode())},
                {this, &BuyBattlePassView::OnBought},
                {.reread = &PassClaim::Reread, .rereadsAfterRefusal = true});
}

void BuyBattlePassView::OnBought(const ActionPtr& answer) {
    Hide();
    ToastHelper::Show(LocText::Success());
    // The premium pass includes the unclaimed rewards of the free steps.
    const auto items = JsonRecord::Read<std::vector<RewardInfo>>(answer->answer["items"]);
    // If the answer has no readable list of items, or an empty one, the toast is the only
    // confirmation.
    if (items && !items->empty())
        UIManager::Instance()->Show(ViewNames::RewardPopup, {.initData = RewardPopupData{.others = *items}});
}
