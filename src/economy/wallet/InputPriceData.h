#pragma once

#include "engine/core/Callback.h"

/// The arguments of ViewNames::InputPrice.
struct InputPriceData {
    /// Gets the price in WETH, which is above 0. Not called if the player enters no valid price.
    Callback<double> onSelect = {};
};
