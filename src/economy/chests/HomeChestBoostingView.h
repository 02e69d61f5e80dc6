#pragma once

#include "economy/chests/BoosterView.h"

class CurrencyView;
class TimeLeft;

/// The booster in a line: its price beside the balance, or how long it still works.
class HomeChestBoostingView : public BoosterView {
public:
    void OnClick() override;

protected:
    void OnFirstFrame() override;
    void FillData() override;

private:
    friend Reflection;
    Ref<TimeLeft> activatingText;
    // Only while it can be bought
    Ref<SceneObject> offer;
    Ref<CurrencyView> balance;
};
