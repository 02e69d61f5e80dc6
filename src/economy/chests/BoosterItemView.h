#pragma once

#include "economy/chests/BoosterView.h"

class CurrencyView;

/// The booster as an item in a shop.
class BoosterItemView : public BoosterView {
public:
    void OnClick() override;

    Event<BoosterItemView*> onClick;

protected:
    void FillData() override;

private:
    friend Reflection;
    Ref<CurrencyView> costView;
    Ref<SceneObject> activated; ///< shown instead of the price
};
