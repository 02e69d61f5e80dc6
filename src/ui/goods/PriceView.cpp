#include "ui/goods/PriceView.h"

#include "engine/core/Colors.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"
#include "models/economy/CurrencyData.h"
#include "store/GameServerAPI.h"
#include "ui/framework/Follow.h"
#include "ui/goods/CurrencyView.h"

#include <algorithm>

REFLECT(PriceView, Component) {
    FIELDS(priceView);
    FIELD(balanceView).Optional();
    FIELD(leftView).Optional();
}

void PriceView::OnFirstFrame() {
    Follow<CurrencyData>(this, &PriceView::Refresh);
}

void PriceView::Show(const CurrencyAmount& shown) {
    price = shown;
    Refresh();
}

static double FindBalance(const std::string& id) {
    return GameServerAPI::Store()->GetCurrencies()->GetAmount(id);
}

bool PriceView::IsAffordable() const {
    return price.id.empty() || FindBalance(price.id) >= price.amount;
}

void PriceView::Refresh() {
    if (price.id.empty()) return;
    priceView->Setup(price);
    Color normal, tooMuch;
    Colors::Read("ink", normal);
    Colors::Read("danger-dark", tooMuch);
    priceView->amount->SetColor(IsAffordable() ? normal : tooMuch);
    const double balance = FindBalance(price.id);
    if (balanceView) balanceView->Setup(price.id, balance);
    if (leftView) leftView->Setup(price.id, std::max(balance - price.amount, 0.0));
}
