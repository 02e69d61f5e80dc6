/*
 * Shows what the player can do with the selected Vexo: buy, sell, delist or move it. Look asks the
 * market about it, FindState combines the answer with pending transactions and the game server's
 * data, and Refresh shows the result. Selecting a Vexo, enabling the panel and a market change
 * each start a new Look, whereas a sent transaction needs only Refresh.
 */
#include "economy/market/CurrentVexoPriceView.h"

#include "app/HomeEvents.h"
#include "app/util/CommonExtensions.h"
#include "config/AppFlags.h"
#include "config/ViewNames.h"
#include "economy/market/VexoMarket.h"
#include "economy/wallet/InputPriceData.h"
#include "economy/wallet/TokenPurchase.h"
#include "economy/wallet/TransactionHelper.h"
#include "economy/wallet/VexoTrade.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/data/NumberText.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "localization/texts/MarketTexts.h"
#include "models/LoginData.h"
#include "models/creatures/MyVexosData.h"
#include "store/GameServerAPI.h"
#include "ui/framework/UIManager.h"

#include <utility>

REFLECT(CurrentVexoPriceView, Component) {
    FIELDS(pricePanel, textOffer, textPrice, buttonBuy, buttonSell, buttonDelist, looking, onItsWay, silent,
           buttonMove, buttonSelect, onTraded);
    METHODS(TryBuyVexo, TrySellVexo, TryDelistVexo, OnMoveIdentityVexoToSecondary, OnRetry);
}

void CurrentVexoPriceView::OnCreated() {
    HomeEvents::AddListener<int>(HomeEventId::OnMyVexosSelectVexo, this, &CurrentVexoPriceView::SetData);
    TransactionHelper::onSent.Add(this, &CurrentVexoPriceView::Refresh);
    VexoMarket::Instance()->onOutdated.Add(this, [this] {
        hasTraded = true;
        if (GetObject()->IsActiveInTree()) OnEnabled(); // otherwise called when the panel is shown again
    });
}

void CurrentVexoPriceView::OnEnabled() {
    Look();
    // The flag is cleared before the event is raised, so each notice is reported once, even if a
    // listener enables the panel again. Look may still be waiting for the market at this point.
    if (std::exchange(hasTraded, false)) onTraded();
}

void CurrentVexoPriceView::SetData(int vexoId) {
    // The list reports its selection again whenever a page is loaded. Don't restart a running request.
    const std::string id = vexoId == 0 ? "" : std::to_string(vexoId);
    // Only a running request is kept. Once it has ended, selecting the same Vexo asks the market
    // again.
    if (id == currentVexoId && isLooking) return Refresh();
    currentVexoId = id;
    Look();
}

// Each call takes a new number, and an answer counts only if its number is still the latest. If
// the player selects A (1) and then B (2), A's late answer finds 1 != 2 and is dropped.
// Deselecting also takes a number, so it discards a running request too.
Task<> CurrentVexoPriceView::Look() {
    const int lookNumber = ++latestLook;
    vexo.reset();
    isLooking = !currentVexoId.empty();
    if (isLooking) {
        const Task<std::optional<VexoBrief>> asking = VexoMarket::Instance()->GetMarketVexo(currentVexoId);
        // An answer that is already there skips this, so the panel doesn't flash the looking
        // state.
        if (!asking.IsDone()) Refresh(); // shows that it is looking
        std::optional<VexoBrief> found = co_await asking;
        if (lookNumber != latestLook) co_return;
        // No value means that the market gave no answer for this Vexo, which FindState reports as
        // Silent.
        vexo = std::move(found);
        isLooking = false;
    }
    Refresh();
}

// Empty without an order, or if its price can't be read as a number. Such a Vexo counts as not for
// sale.
static std::optional<double> FindPrice(const VexoBrief& vexo) {
    return vexo.order ? NumberText::Parse<double>(vexo.order->currentPriceUsd) : std::nullopt;
}

bool CurrentVexoPriceView::IsInHubWallet() const {
    const auto store = GameServerAPI::Store();
    const std::string& wallet = store->GetLoginData()->identityAddress;
    // The market may not know a new Vexo yet, or may not respond. Then use the game server's data.
    const VexoRecord* record =
        store->GetMyVexos()->FindById(NumberText::Parse<int>(currentVexoId).value_or(0));
    std::string owner;
    if (vexo && !vexo->owner.empty()) {
        owner = vexo->owner;
    } else if (record) {
        owner = record->ownerAddress;
    }
    // An unknown owner never matches, not even an empty wallet address. Ignoring case makes 0xAB
    // and 0xab the same owner.
    return !owner.empty() && Letters::EqualIgnoringCase(owner, wallet);
}

// The order of the checks is the priority. A pending transaction comes before the market's answer,
// which may describe the time before it. Ownership comes before the offer, so the player's own
// Vexo is never shown as one to buy.
CurrentVexoPriceView::State CurrentVexoPriceView::FindState() const {
    if (currentVexoId.empty()) return State::Nothing;
    if (TransactionHelper::HasPendingTransaction(currentVexoId)) return State::OnItsWay;
    if (!vexo) return isLooking ? State::Looking : State::Silent;
    const bool isForSale = FindPrice(*vexo).has_value();
    if (IsInHubWallet()) return isForSale ? State::MyOffer : State::Mine;
    // Vexos in the main wallet are traded outside the game, and players can't buy what is lent to them.
    const auto store = GameServerAPI::Store();
    // The ID can be parsed here, since it isn't empty and SetData made it from an int.
    const bool isPlayable = store->GetMyVexos()->FindById(*NumberText::Parse<int>(currentVexoId)) ||
                            store->GetLoginData()->IsMyIdOrAddress(vexo->owner);
    return isForSale && !isPlayable ? State::OnSale : State::Nothing;
}

void CurrentVexoPriceView::Refresh() {
    const State state = FindState();
    const auto offer = [&](const Ref<Button>& button, bool isOffered) {
        button->GetObject()->SetActive(isOffered);
        button->SetInteractable(AppFlags::IsZemboIdEnabled);
    };
    offer(buttonBuy, state == State::OnSale);
    offer(buttonSell, state == State::Mine);
    offer(buttonDelist, state == State::MyOffer);
    looking->SetActive(state == State::Looking);
    onItsWay->SetActive(state == State::OnItsWay);
    silent->SetActive(state == State::Silent);

    // Silent is allowed: moving needs only the ID, and IsInHubWallet can fall back on the game
    // server's record when the market gives no answer.
    const bool isMovable = IsInHubWallet() && state != State::Looking && state != State::OnItsWay;
    const bool hasOtherWallet = !GameServerAPI::Store()->GetLoginData()->secondaryAddress.empty();
    // `buttonSelect` is visible while the player picks a Vexo for another screen.
    buttonMove->GetObject()->SetActive(isMovable && AppFlags::IsZemboIdEnabled && !buttonSelect->IsActive() &&
                                       hasOtherWallet);

    const bool isForSale = state == State::OnSale || state == State::MyOffer;
    pricePanel->SetActive(isForSale);
    if (!isForSale) return;
    textOffer->SetText(state == State::MyOffer ? LocText::Market::YourOffer() : LocText::Market::ForSale());
    // Both states that get here require a price in FindState, so `vexo` and its price exist.
    textPrice->SetText("$" + CommonExtensions::FormatShortNumber(*FindPrice(*vexo)));
}

void CurrentVexoPriceView::TryBuyVexo() {
    // Look resets `vexo` while it asks again, so a tap may come when there is no order to buy.
    if (vexo && vexo->order) TokenPurchase::BuyVexo(currentVexoId, *vexo->order);
}

void CurrentVexoPriceView::TrySellVexo() {
    // Copies the ID, since another Vexo may be selected before the player has entered a price.
    const auto sell = [id = currentVexoId](double price) { VexoTrade::Sell(id, price); };
    UIManager::Instance()->Show(ViewNames::InputPrice, {.initData = InputPriceData{sell}});
}

void CurrentVexoPriceView::TryDelistVexo() {
    if (vexo && vexo->order) VexoTrade::TakeBack(*vexo->order);
}

void CurrentVexoPriceView::OnMoveIdentityVexoToSecondary() {
    VexoTrade::Move(currentVexoId);
}
