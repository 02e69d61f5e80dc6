#pragma once

#include "engine/core/Component.h"
#include "engine/core/Task.h"
#include "models/economy/CurrencyAmount.h"

class PriceView;

/// Shows the balance of the player's wallet beside a price in dollars.
class ZemboPayView : public Component {
public:
    /// Shows the price, and loads the balance. If that fails, only the price is shown.
    void Setup(double price);

    Event<> onBalanceRead;

private:
    friend Reflection;

    Task<> FetchBalanceAsync(int requestNumber);

    Ref<PriceView> costView;
    CurrencyAmount cost;
    int latestRequest = 0;
};
