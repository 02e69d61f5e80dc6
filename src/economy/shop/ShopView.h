#pragma once

#include "ui/framework/BaseUIView.h"
#include "ui/framework/ServerChange.h"

class CurrencyView;
class StripTabs;

/// The shop, with offers, stickers and the publisher's store side by side on one strip.
class ShopView : public BaseUIView {
public:
    /// Called by the layout.
    void OnClickBattlePass();

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const Any& data) override;
    void OnHided() override;
    void OnRefresh() override;

private:
    friend Reflection;

    void UpdateOffersTab();
    void RefreshBattlePass();
    void OpenBattlePass();

    Ref<StripTabs> strip;
    Ref<CurrencyView> priceViewBattlePass;
    Ref<SceneObject> battlePassActivated; ///< shown instead of the price
    ServerChange reading;
};
