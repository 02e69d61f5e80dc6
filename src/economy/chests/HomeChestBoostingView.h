#pragma once

#include "economy/chests/BoosterView.h"

class CurrencyView;
class TimeLeft;

/// The booster as a single line: its price and the player's balance, or how long it remains active.
class HomeChestBoostingView : public BoosterView {
public:
    void OnClick() override;

protected:
    void OnFirstFrame() override;
    void FillData() override;

private:
    friend Reflection;
    Ref<TimeLeft> activatingText;
    // Visible while no booster is active
    Ref<SceneObject> offer;
    Ref<CurrencyView> balance;
};
