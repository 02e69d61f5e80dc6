#pragma once

#include "models/economy/CurrencyAmount.h"
#include "models/economy/RewardInfo.h"

#include <vector>

/// A reward on the lucky wheel.
struct WheelSlotData : RewardInfo {
    /// Its place on the wheel.
    int index = 0;
    /// Whether it has already been won today.
    bool claimed = false;
};

/// The price of a spin, in either currency.
struct WheelSpinCost {
    int gold = 0;
    int zlt = 0;
};

/// The player's lucky wheel for today.
struct UserWheelData {
    std::vector<WheelSlotData> wheel;
    std::vector<CurrencyAmount> costs;
    bool readyToSpin = false;
    int todaySpins = 0;
    int maxTodaySpins = 5;

    /// The rewards that can still be won, in their order on the wheel.
    std::vector<WheelSlotData> GetUnclaimedSlots() const;
};
