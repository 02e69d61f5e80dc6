#pragma once

#include "engine/core/Callback.h"

/// What ViewNames::InputPrice is opened with.
struct InputPriceData {
    /// The price in WETH, above 0; not called when the player names none.
    Callback<double> onSelect = {};
};
