/*
 * Registers the wheel, its slots and the prices of a spin for reflection, and lists what can still
 * be won.
 */
#include "models/economy/UserWheelData.h"

#include "engine/core/Reflect.h"

#include <algorithm>

REFLECT(WheelSlotData, RewardInfo) {
    FIELDS(index, claimed);
}
REFLECT(WheelSpinCost) {
    FIELDS(gold, zlt);
}
REFLECT(UserWheelData) {
    FIELDS(wheel, costs, readyToSpin, todaySpins, maxTodaySpins);
}

std::vector<WheelSlotData> UserWheelData::GetUnclaimedSlots() const {
    std::vector<WheelSlotData> slots = wheel;
    std::erase_if(slots, [](const WheelSlotData& slot) { return slot.claimed; });
    // Stable, so slots that share an index keep their order from `wheel`.
    std::ranges::stable_sort(slots, {}, &WheelSlotData::index);
    return slots;
}
