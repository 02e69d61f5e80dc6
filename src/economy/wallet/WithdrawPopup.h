#pragma once

#include "models/economy/CurrencyAmount.h"
#include "ui/framework/ServerChange.h"
#include "ui/framework/ViewOf.h"

#include <string>

class Button;
class CurrencyAmountSelector;
class Label;
class Toggle;

/// Withdraws an amount of a token from the game to one of the player's wallets. The caller passes the token.
class WithdrawPopup : public ViewOf<std::string> {
public:
    // Called by the layout
    void ShowAmount();
    void OnWithdrawButtonClicked();

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const std::string& token) override;

private:
    friend Reflection;

    /// Updates the view, with `chosen` as the entered amount.
    void Refresh(double chosen = 0);
    void ShowWallets();
    void OnWithdrawResponse(const CurrencyAmount& sent);

    Ref<Label> titleText;
    Ref<CurrencyAmountSelector> amountSelector;
    // The player chooses one of these two wallets
    Ref<Toggle> toggleMPC; ///< the hub's wallet
    Ref<Toggle> toggleSeedphrase;
    Ref<Label> addressMPC;
    Ref<Label> addressSeedphrase;
    Ref<Button> buttonWithdraw;

    std::string currency;
    ServerChange change;
};
