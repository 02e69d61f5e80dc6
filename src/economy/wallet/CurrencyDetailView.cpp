/*
 * Shows the three balances of one token and its withdrawals, which Refresh reads from the store.
 * The other methods choose the token, ask the server for newer data or open the views for
 * withdrawing and converting. Refresh runs when the followed balances or history change, after a
 * change of tab, and about every 15 seconds while the view is in front. `currency` holds the
 * token's base ID; the in-game and external IDs are derived from it where they're needed.
 */
#include "economy/wallet/CurrencyDetailView.h"

#include "config/ViewNames.h"
#include "content/sprites/SpriteTagMap.h"
#include "economy/wallet/TransactionHelper.h"
#include "economy/wallet/WithdrawHistoryCellItem.h"
#include "economy/wallet/WithdrawalClaims.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Letters.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/ToggleGroup.h"
#include "localization/LocText.h"
#include "models/economy/CurrencyAmount.h"
#include "models/economy/CurrencyData.h"
#include "store/GameServerAPI.h"
#include "store/actions/ShopActions.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/Follow.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/loading/EntryList.h"

#include <algorithm>

REFLECT(CurrencyDetailView, BaseUIView) {
    FIELDS(scroller, tabs, icon, currencyText, titleText, totalText, depositText, withdrawableText);
    METHODS(OnChangeTab, OnWithdrawButtonClicked, OnClickConvert, OnRefresh);
}

void CurrencyDetailView::OnEnabled() {
    StartRoutine(WatchWithdrawals());
}

void CurrencyDetailView::OnFirstFrame() {
    Follow<CurrencyData, WithdrawHistoryData>(this, &CurrencyDetailView::Refresh);
    TransactionHelper::onTransacted.Add(this, &CurrencyDetailView::FetchHistory);
}

void CurrencyDetailView::OnBeforeShow(const std::string& wanted) {
    // Opened without a token, the view keeps the one shown last. The first time there is none, so
    // it falls back to "zlt", as it does for any ID other than "mvkx".
    const bool keepsCurrency = wanted.empty() && !currency.empty();
    if (!keepsCurrency) currency = wanted == CurrencyId::mvkx ? CurrencyId::mvkx : CurrencyId::zlt;
    for (Toggle* tab : tabs->GetToggles()) {
        if (tab->GetObject()->name == currency) tab->SetValueSilently(true);
    }
    FetchHistory();
}

void CurrencyDetailView::OnChangeTab() {
    const Toggle* tab = tabs->GetActive();
    // Without a new token there is nothing to do, and going on would throw the list back to its
    // top.
    if (!tab || tab->GetObject()->name == currency) return;
    currency = tab->GetObject()->name;
    Refresh();
    // Only after Refresh, so that the jump applies to the new token's list.
    scroller->JumpTo(0);
}

void CurrencyDetailView::OnRefresh() {
    GameServerAPI::Dispatch(StoreActions::GetCurrencies());
    FetchHistory();
}

/// Always reloads both the history and what has been claimed, since the server may have approved a
/// withdrawal, and the wallet may have been used outside the game.
void CurrencyDetailView::FetchHistory() {
    Inside<WithdrawalClaims>(*this).RefetchTotals();
    // `onTransacted` can also call this while the view is closed. The claimed totals are refetched
    // even then, but the history is not.
    if (!IsOpen()) return;
    scroller->Read({StoreActions::GetWithdrawHistory()}, {this, &CurrencyDetailView::Refresh});
    // Shows what the store already has, without waiting for the response.
    Refresh();
}

/// Whether the server still has to approve or reject the withdrawal.
static bool IsUndecided(const WithdrawData& withdrawal) {
    return withdrawal.status == WithdrawStatus::pending || withdrawal.status == WithdrawStatus::in_auditing;
}

Routine CurrencyDetailView::WatchWithdrawals() {
    for (;;) {
        co_await UnscaledSeconds(15);
        if (UIManager::Instance()->GetFront() != this) continue;
        const auto history = GameServerAPI::Store()->GetWithdrawHistory();
        // Asks the server only while a decision is open. `history` may be outdated after the wait,
        // but Refresh reads the store again.
        if (std::ranges::any_of(history->items, IsUndecided)) {
            // The player hasn't asked for this, so a failure isn't reported. The next attempt may succeed.
            const Task<ActionPtr> reading = GameServerAPI::DispatchAsync(StoreActions::GetWithdrawHistory());
            co_await reading;
        }
        Refresh(); // a signature may have become valid
    }
}

void CurrencyDetailView::Refresh() {
    static constexpr LocText::Text title{"locid.withdraw.detail", "{N} Currency Detail"};
    const auto store = GameServerAPI::Store();
    const CurrencyAmount total{currency, store->GetCurrencies()->GetAmount(currency)};
    const std::string name = Letters::Upper(total.ToDisplay().id);
    const std::string inGame = CurrencyAmount::ToInGameId(currency);
    const std::string external = CurrencyAmount::ToExternalId(currency);
    titleText->SetText(title({name}));
    currencyText->SetText(name);
    icon->SetSprite(UIHelper::Assets().currencyIcons->Find(currency));
    totalText->SetText(total.ToText());
    depositText->SetText(CurrencyAmount{external, store->GetCurrencies()->GetAmount(external)}.ToText());
    withdrawableText->SetText(CurrencyAmount{inGame, store->GetCurrencies()->GetAmount(inGame)}.ToText());
    // Withdrawals are listed under the in-game ID, since only that balance can be withdrawn.
    scroller->Show<WithdrawHistoryCellItem>(FilterWithdrawList(store->GetWithdrawHistory()->items, inGame));
}

/// Merges another withdrawal into the row of its wallet. The latest signature covers all earlier ones.
static void AddToRow(WithdrawData& row, const WithdrawData& withdrawal) {
    // Quantities are added up, but `signedTotal` is replaced below. After withdrawals of 5 and 3
    // with signed totals of 5 and 8, the row has a quantity of 8 and a signed total of 8, not 13.
    row.quantity += withdrawal.quantity;
    // Each signature covers the total of all withdrawals so far, so only the latest one is needed.
    if (!withdrawal.nonce || withdrawal.signatureValidFrom < row.signatureValidFrom) return;
    // These four fields belong to one signature and must be replaced together. If two are valid
    // from the same time, the later one in the list wins.
    row.signatureValidFrom = withdrawal.signatureValidFrom;
    row.signedTotal = withdrawal.signedTotal;
    row.nonce = withdrawal.nonce;
    row.signature = withdrawal.signature;
}

std::vector<WithdrawData> CurrencyDetailView::FilterWithdrawList(const std::vector<WithdrawData>& all,
                                                                 const std::string& itemId) {
    std::vector<WithdrawData> rows, pending, others;
    for (const WithdrawData& withdrawal : all) {
        if (withdrawal.itemId != itemId) continue;
        if (withdrawal.status == WithdrawStatus::pending) {
            pending.push_back(withdrawal);
        } else if (withdrawal.status != WithdrawStatus::ready) {
            // Includes withdrawals in auditing, which are undecided too but aren't listed among
            // the pending ones.
            others.push_back(withdrawal);
        } else { // ready withdrawals to the same wallet share a row
            const auto sameWallet =
                std::ranges::find(rows, withdrawal.recipientAddress, &WithdrawData::recipientAddress);
            if (sameWallet == rows.end()) {
                rows.push_back(withdrawal);
            } else {
                AddToRow(*sameWallet, withdrawal);
            }
        }
    }
    // `rows` holds just the ready ones up to here, so appending gives the final order. Within the
    // pending and the other ones, the order of `all` is kept.
    rows.insert(rows.end(), pending.begin(), pending.end());
    rows.insert(rows.end(), others.begin(), others.end());
    return rows;
}

void CurrencyDetailView::OnWithdrawButtonClicked() {
    UIManager::Instance()->Show(ViewNames::Withdraw, {.initData = CurrencyAmount::ToInGameId(currency)});
}

void CurrencyDetailView::OnClickConvert() {
    UIManager::Instance()->Show(ViewNames::CurrencyConvert, {.initData = currency});
}
