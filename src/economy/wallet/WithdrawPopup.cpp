/*
 * Lets the player choose an amount and a wallet, and sends the withdrawal to the game server.
 * OnBeforeShow settles the currency, on which the title, the balance and the request depend.
 * Refresh then sets up the selector from the current balance and updates the button. It runs again
 * when the currency data changes and after a withdrawal, when it resets the amount.
 */
#include "economy/wallet/WithdrawPopup.h"

#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Letters.h"
#include "engine/data/NumberText.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "localization/LocText.h"
#include "models/LoginData.h"
#include "models/economy/CurrencyData.h"
#include "store/GameServerAPI.h"
#include "store/actions/ShopActions.h"
#include "store/actions/StoreActions.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ToastHelper.h"
#include "ui/goods/CurrencyAmountSelector.h"

REFLECT(WithdrawPopup, BaseUIView) {
    FIELDS(titleText, amountSelector, toggleMPC, toggleSeedphrase, addressMPC, addressSeedphrase,
           buttonWithdraw);
    METHODS(ShowAmount, OnWithdrawButtonClicked);
}

/// The token's name for players.
static std::string GetName(const std::string& currency) {
    // `currency` holds the in-game ID, so it's converted to its display form before the name is
    // taken from it.
    return Letters::Upper(CurrencyAmount::BaseId(CurrencyAmount{currency}.ToDisplay().id));
}
static std::string ToText(const CurrencyAmount& amount) {
    return amount.ToText() + " " + GetName(amount.id);
}

void WithdrawPopup::OnFirstFrame() {
    // Passes the entered amount back in, because Refresh would otherwise reset it to 0 whenever
    // the balance changes.
    Follow<CurrencyData>(this, [this] { Refresh(amountSelector->GetValue().amount); });
}

void WithdrawPopup::OnBeforeShow(const std::string& token) {
    // Without a token, the popup keeps the currency from the last time it was shown, if there was
    // one.
    const bool keepsCurrency = token.empty() && !currency.empty();
    // A link may pass any text as the token, which the title would show. So replace unknown tokens with ZLT.
    if (!keepsCurrency)
        currency = CurrencyAmount::ToInGameId(CurrencyAmount::IsWeb3(token) ? token : CurrencyId::zlt);
    static constexpr LocText::Text title{"locid.withdraw.title", "Enter {N} Amount to withdraw"};
    titleText->SetText(title({GetName(currency)}));
    ShowWallets();
    Refresh();
}

void WithdrawPopup::Refresh(double chosen) {
    const int balance = GameServerAPI::Store()->GetCurrencies()->GetSendableAmount(currency);
    amountSelector->Setup({currency, static_cast<double>(balance)}, 0, 1, NumberText::Round(chosen));
    // Reads the amount back from the selector, so it has to follow Setup.
    ShowAmount();
}

/// Hides the wallet that the player doesn't have. If there is none at all, shows the main wallet
/// (toggleSeedphrase) without an address.
void WithdrawPopup::ShowWallets() {
    const auto login = GameServerAPI::Store()->GetLoginData();
    const bool hasIdentity = !login->identityAddress.empty();
    const bool hasSecondary = !login->secondaryAddress.empty();
    addressMPC->SetText(login->identityAddress);
    addressSeedphrase->SetText(login->secondaryAddress);
    toggleMPC->GetObject()->SetActive(hasIdentity);
    // With only the hub's wallet, this toggle is hidden. With only the main wallet, or none, it's
    // the one that remains.
    toggleSeedphrase->GetObject()->SetActive(hasSecondary || !hasIdentity); // at least one is visible
    const bool hasOnlyIdentity = hasIdentity && !hasSecondary;
    // The main wallet is preferred if the player has both.
    const Ref<Toggle>& preselected = hasOnlyIdentity ? toggleMPC : toggleSeedphrase;
    preselected->SetValueSilently(true);
}

void WithdrawPopup::ShowAmount() {
    static constexpr LocText::Text withdraw{"locid.withdraw.amount", "Withdraw {N}"};
    Inside<Label>(*buttonWithdraw).SetText(withdraw({ToText(amountSelector->GetValue())}));
}

void WithdrawPopup::OnWithdrawButtonClicked() {
    // Copied before sending, because Refresh resets the selector while the response handler still
    // needs the amount for its toast.
    const CurrencyAmount amount = amountSelector->GetValue();
    // The server gets the kind of wallet instead of an address. Whatever toggleMPC doesn't claim
    // goes to the main wallet.
    const char* kind = toggleMPC->GetValue() ? "mpc" : "seedphrase_wallet";
    const auto reread = [this] {
        Refresh(); // resets the amount, so that another tap doesn't withdraw it again
        return StoreActions::ListActions({StoreActions::GetWithdrawHistory(), StoreActions::GetCurrencies()});
    };
    change.Send({StoreActions::WithdrawToken(amount.id, amount.AmountInt(), kind)},
                {this, [this, amount](const ActionPtr&) { OnWithdrawResponse(amount); }}, {.reread = reread});
}

void WithdrawPopup::OnWithdrawResponse(const CurrencyAmount& sent) {
    AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen("pop:withdraw-token." + currency));
    GameServerAPI::Dispatch(StoreActions::GetCurrencies());
    static constexpr LocText::Text onItsWay{"locid.withdraw.sent",
                                            "{N}: on the way. Once it's ready, claim it in the list."};
    ToastHelper::Show(onItsWay({ToText(sent)}));
    // Clears the entered amount, so that the button no longer offers the sum that was just
    // withdrawn.
    Refresh();
}
