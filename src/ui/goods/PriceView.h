#pragma once

#include "engine/core/Component.h"
#include "models/economy/CurrencyAmount.h"

#include <string>

class CurrencyView;
class Label;

/// A price beside the player's balance, and what will be left of it. A price that is too much is red, and so
/// is what the player lacks.
class PriceView : public Component {
public:
    /// The text, if there is one, is what the price reads as.
    void Show(const CurrencyAmount& price, const std::string& text = "");
    const CurrencyAmount& GetPrice() const { return price; }
    /// Whether the balance is enough, as it is now.
    bool IsAffordable() const;
    /// What the player can pay with in the game.
    static double FindBalance(const std::string& currency);

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    void Refresh();

    /// Whether a price that takes all is too much, too.
    bool leavesSome = false;
    Ref<CurrencyView> priceView;
    // What a screen has no room for its layout leaves out.
    Ref<CurrencyView> balanceView;
    Ref<CurrencyView> leftView;

    CurrencyAmount price;
    std::string priceText;
};
