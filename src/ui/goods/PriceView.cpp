/*
 * Shows a price with the balance it is paid from and the remainder. Both Show overloads record the
 * price and the kind of balance, then call Refresh, which also follows changes of the currency
 * data. FindBalance alone chooses between the store and the balance passed in, so the numbers and
 * IsAffordable agree.
 */
#include "ui/goods/PriceView.h"

#include "engine/core/Colors.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Label.h"
#include "models/economy/CurrencyData.h"
#include "store/GameServerAPI.h"
#include "ui/framework/Follow.h"
#include "ui/goods/CurrencyView.h"

REFLECT(PriceView, Component) {
    FIELDS(leavesSome, priceView);
    OPTIONAL(balanceView, leftView, balanceParts);
}

void PriceView::OnFirstFrame() {
    Follow<CurrencyData>(this, &PriceView::Refresh);
}

void PriceView::SetPrice(const CurrencyAmount& shown) {
    // The price may change right before the player taps to pay. Ignore hasty taps, so that the player can
    // read the new price.
    if (IsActiveAndEnabled() && !price.id.empty() && price != shown) EventSystem::BlockHastyInput();
    // Assigned last, since the check above needs the old price. The first price doesn't block
    // input, as the old id is still empty.
    price = shown;
}

void PriceView::Show(const CurrencyAmount& shown, const std::string& text) {
    SetPrice(shown);
    priceText = text;
    usesOutsideBalance = false;
    Refresh();
}

void PriceView::Show(const CurrencyAmount& shown, std::optional<double> balance) {
    SetPrice(shown);
    // A text left from the other overload would otherwise cover the new amount in Refresh.
    priceText.clear();
    usesOutsideBalance = true;
    outsideBalance = balance;
    Refresh();
}

std::optional<double> PriceView::FindBalance() const {
    return usesOutsideBalance ? outsideBalance : GameServerAPI::Store()->GetCurrencies()->GetAmount(price.id);
}

bool PriceView::IsAffordable() const {
    const auto balance = FindBalance();
    if (price.id.empty() || !balance) return true;
    const double left = *balance - price.amount;
    // With a balance of 10 and a price of 10, 0 is left: enough normally, but not if `leavesSome`
    // is set.
    return leavesSome ? left > 0 : left >= 0;
}

void PriceView::Refresh() {
    if (price.id.empty()) return;
    const std::optional<double> known = FindBalance();
    for (const Ref<SceneObject>& part : balanceParts) part->SetActive(known.has_value());
    // The 0 only lets the calls below run. The colour doesn't depend on it: IsAffordable asks for
    // the balance again and returns true if it is unknown, so the price isn't red.
    const double balance = known.value_or(0);
    ShowAmount(balanceView, balance);
    ShowAmount(priceView, price.amount);
    // Has to follow ShowAmount, which writes the number into the same label.
    if (!priceText.empty()) priceView->amount->SetText(priceText);
    ShowAmount(leftView, balance - price.amount);

    Color color;
    Colors::Read(IsAffordable() ? "ink" : "danger-dark", color);
    for (const Ref<CurrencyView>& view : {priceView, leftView}) {
        if (view) view->amount->SetColor(color); // leftView is optional
    }
}

void PriceView::ShowAmount(const Ref<CurrencyView>& view, double amount) const {
    if (!view) return;
    view->Setup(price.id, amount);
    // CurrencyView abbreviates large numbers. For balances in the game, show the exact amount.
    if (!usesOutsideBalance) view->amount->SetText(CurrencyAmount{price.id, amount}.ToText());
}
