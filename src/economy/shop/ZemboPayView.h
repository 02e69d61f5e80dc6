#pragma once

#include "engine/core/Component.h"
#include "engine/core/Task.h"
#include "models/economy/CurrencyAmount.h"

class PriceView;

/// Puts what the player's wallet holds beside a price in dollars.
class ZemboPayView : public Component {
public:
    /// Reads the balance anew each time. Until then, and when the wallet can't be read, there is only the
    /// price.
    void Setup(double price);

    Event<> onBalanceRead;

private:
    friend Reflection;

    Task<> FetchBalanceAsync(int requestNumber);

    Ref<PriceView> costView;
    CurrencyAmount cost;
    int latestRequest = 0;
};
