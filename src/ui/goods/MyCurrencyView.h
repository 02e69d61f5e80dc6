#pragma once

#include "engine/ui/PointerEvents.h"
#include "ui/goods/CurrencyView.h"

/// The player's balance of a currency. If `clickable` is set, a click opens the screen for this currency.
class MyCurrencyView : public CurrencyView, public IPointerClick {
public:
    std::string currency = CurrencyId::gold;
    bool clickable = false;

    /// Call this after changing `currency`.
    void Refresh();

    void OnPointerClick(const PointerEvent&) override;

protected:
    void OnFirstFrame() override;
};
