#pragma once

#include "engine/ui/PointerEvents.h"
#include "ui/goods/CurrencyView.h"

/// The player's balance of a currency. At home a touch leads to where it comes from.
class MyCurrencyView : public CurrencyView, public IPointerClick {
public:
    std::string currency = CurrencyId::gold;
    bool clickable = false;

    /// After another currency was set.
    void Refresh();

    void OnPointerClick(const PointerEvent&) override;

protected:
    void OnFirstFrame() override;
};
