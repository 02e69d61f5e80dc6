#pragma once

#include "engine/core/Component.h"
#include "ui/framework/ServerChange.h"

class BoosterData;

/// What offers the booster that opens chests sooner, wherever it is seen. A layout binds OnClick to its
/// button.
class BoosterView : public Component {
public:
    virtual void OnClick() = 0;

protected:
    void OnEnabled() override;
    void OnFirstFrame() override;

    virtual void FillData() = 0;
    /// Whether one works already.
    static bool IsBoosting();
    /// Shows the price, and buys if the player agrees.
    void Offer();

private:
    void Buy();

    ServerChange change;
};
