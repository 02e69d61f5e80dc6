#pragma once

#include "engine/core/Component.h"
#include "ui/framework/ServerChange.h"

struct CurrencyAmount;

/// Base of the elements that sell the chest booster, which shortens the time until chests open. Layouts bind
/// OnClick to a button.
class BoosterView : public Component {
public:
    virtual void OnClick() = 0;
    /// Reloads price and remaining time. Called by the surrounding screen.
    void OnRefresh();

protected:
    void OnEnabled() override;
    void OnFirstFrame() override;

    virtual void FillData() = 0;
    /// Whether a booster is active.
    static bool IsBoosting();
    /// Shows the price, and buys the booster if the player confirms.
    void AskToBuy();

private:
    void Buy(const CurrencyAmount& agreed);
    /// The server charges its current price, so buy only if that's still the price that the player agreed to.
    void OnPriceRead(const CurrencyAmount& agreed);
    void OnBought();

    ServerChange change;
};
