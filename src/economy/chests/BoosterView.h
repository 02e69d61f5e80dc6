#pragma once

#include "engine/core/Component.h"
#include "ui/framework/ServerChange.h"

struct CurrencyAmount;

/// What offers the booster that opens chests sooner, wherever it is seen. A layout binds OnClick to its
/// button.
class BoosterView : public Component {
public:
    virtual void OnClick() = 0;
    /// Asks for price and time anew; for the screen around it.
    void OnRefresh();

protected:
    void OnEnabled() override;
    void OnFirstFrame() override;

    virtual void FillData() = 0;
    /// Whether one works already.
    static bool IsBoosting();
    /// Shows the price, and buys if the player agrees.
    void AskToBuy();

private:
    void Buy(const CurrencyAmount& agreed);
    /// The server takes its own price, so it must still be the one that the player has agreed to.
    void OnPriceRead(const CurrencyAmount& agreed);
    void OnBought();

    ServerChange change;
};
