#pragma once

#include "ui/framework/BaseUIView.h"
#include "ui/framework/ServerChange.h"

class CurrencyView;
class StripTabs;

/// "Shop": offers, stickers and the maker's store, side by side on one strip.
class ShopView : public BaseUIView {
public:
    /// For the layout.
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
    Ref<SceneObject> battlePassActivated; ///< In place of the price.
    ServerChange reading;
};
