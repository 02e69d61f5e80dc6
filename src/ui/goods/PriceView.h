#pragma once

#include "engine/core/Component.h"
#include "models/economy/CurrencyAmount.h"
#include "ui/framework/IMoneyQuestion.h"

#include <optional>
#include <string>
#include <vector>

class CurrencyView;

/// A price, the player's balance, and what will be left of it. If the balance isn't enough, the price and the
/// missing amount are red. The price's currency decides which balance is shown: for "zlt", all ZLT in the
/// game; for "zlt_ex", only what the player has paid in.
class PriceView : public Component, public IMoneyQuestion {
public:
    /// If `text` isn't empty, it is shown instead of the price's amount.
    void Show(const CurrencyAmount& price, const std::string& text = "");
    /// Shows a price that is paid from a balance outside the game, such as the wallet's. If `balance` is
    /// empty, only the price is shown.
    void Show(const CurrencyAmount& price, std::optional<double> balance);
    const CurrencyAmount& GetPrice() const { return price; }
    /// Whether the balance is enough. True if it isn't known.
    bool IsAffordable() const;

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    void SetPrice(const CurrencyAmount& shown);
    void Refresh();
    void ShowAmount(const Ref<CurrencyView>& view, double amount) const;
    std::optional<double> FindBalance() const;

    /// If true, something has to be left, so a price that takes the whole balance is too high.
    bool leavesSome = false;
    Ref<CurrencyView> priceView;
    // Optional in layouts
    Ref<CurrencyView> balanceView;
    Ref<CurrencyView> leftView;
    /// Only active if the balance is known.
    std::vector<Ref<SceneObject>> balanceParts;

    CurrencyAmount price;
    std::string priceText;
    bool usesOutsideBalance = false;
    std::optional<double> outsideBalance;
};
