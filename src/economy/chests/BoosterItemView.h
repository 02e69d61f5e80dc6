#pragma once

#include "economy/chests/BoosterView.h"

class CurrencyView;

/// The booster among the things of a shop.
class BoosterItemView : public BoosterView {
public:
    void OnClick() override;

    Event<BoosterItemView*> onClick;

protected:
    void FillData() override;

private:
    friend Reflection;
    Ref<CurrencyView> costView;
    Ref<SceneObject> activated; ///< In place of the price.
};
