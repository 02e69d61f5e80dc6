#pragma once

#include "engine/core/Component.h"
#include "models/economy/CurrencyAmount.h"
#include "ui/framework/IMoneyQuestion.h"

#include <optional>
#include <string>
#include <vector>

class CurrencyView;

/// A price beside the player's balance, and what will be left of it. A price that is too much is red, and so
/// is what the player lacks. The price's currency says what pays it: "zlt" all ZLT in the game, "zlt_ex" only
/// what was paid in.
class PriceView : public Component, public IMoneyQuestion {
public:
    /// The text, if there is one, is what the price reads as.
    void Show(const CurrencyAmount& price, const std::string& text = "");
    /// Beside a balance outside the game, such as the wallet's. While it isn't known, there is only the
    /// price.
    void Show(const CurrencyAmount& price, std::optional<double> balance);
    const CurrencyAmount& GetPrice() const { return price; }
    /// Whether the balance is enough, as far as it is known.
    bool IsAffordable() const;

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    void SetPrice(const CurrencyAmount& shown);
    void Refresh();
    void ShowAmount(const Ref<CurrencyView>& view, double amount) const;
    std::optional<double> FindBalance() const;

    /// Whether a price that takes all is too much, too.
    bool leavesSome = false;
    Ref<CurrencyView> priceView;
    // What a screen has no room for its layout leaves out.
    Ref<CurrencyView> balanceView;
    Ref<CurrencyView> leftView;
    /// Seen only beside a balance.
    std::vector<Ref<SceneObject>> balanceParts;

    CurrencyAmount price;
    std::string priceText;
    bool usesOutsideBalance = false;
    std::optional<double> outsideBalance;
};
