#include "ui/goods/PriceView.h"

#include "engine/core/Colors.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"
#include "models/economy/CurrencyData.h"
#include "store/GameServerAPI.h"
#include "ui/framework/Follow.h"
#include "ui/goods/CurrencyView.h"

REFLECT(PriceView, Component) {
    FIELDS(priceView);
    OPTIONAL(balanceView, leftView);
}

void PriceView::OnFirstFrame() {
    Follow<CurrencyData>(this, &PriceView::Refresh);
}

void PriceView::Show(const CurrencyAmount& shown) {
    price = shown;
    Refresh();
}

/// What is in the player's own wallet pays for nothing in the game.
static double FindBalance(const std::string& id) {
    const auto balances = GameServerAPI::Store()->GetCurrencies();
    const double* inGame = balances->entries.Find(CurrencyAmount::ToInGameId(id));
    return inGame ? *inGame : balances->GetAmount(id);
}

bool PriceView::IsAffordable() const {
    return price.id.empty() || FindBalance(price.id) >= price.amount;
}

void PriceView::Refresh() {
    if (price.id.empty()) return;
    const double balance = FindBalance(price.id);
    Color color;
    Colors::Read(IsAffordable() ? "ink" : "danger-dark", color);
    const auto show = [&](const Ref<CurrencyView>& view, double amount, bool isJudged) {
        if (!view) return;
        view->Setup(price.id, amount);
        if (isJudged) view->amount->SetColor(color);
    };
    show(balanceView, balance, false);
    show(priceView, price.amount, true);
    show(leftView, balance - price.amount, true);
}
