#pragma once

#include "models/economy/CurrencyAmount.h"
#include "ui/framework/ServerChange.h"
#include "ui/framework/ViewOf.h"

#include <string>

class Button;
class CurrencyAmountSelector;
class Label;
class Toggle;

/// How much of a token leaves the game, and for which of the player's wallets. Opened with the token.
class WithdrawPopup : public ViewOf<std::string> {
public:
    // For the layout.
    void ShowAmount();
    void OnWithdrawButtonClicked();

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const std::string& token) override;

private:
    friend Reflection;

    /// Lets the player choose from his balance; he begins with so much.
    void Refresh(double chosen = 0);
    void ShowWallets();
    void OnWithdrawResponse(const CurrencyAmount& sent);

    Ref<Label> titleText;
    Ref<CurrencyAmountSelector> amountSelector;
    // Of the two kinds of wallets one is chosen.
    Ref<Toggle> toggleMPC; ///< The hub's.
    Ref<Toggle> toggleSeedphrase;
    Ref<Label> addressMPC;
    Ref<Label> addressSeedphrase;
    Ref<Button> buttonWithdraw;

    std::string currency;
    ServerChange change;
};
