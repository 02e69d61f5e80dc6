#pragma once

#include "models/economy/UserWheelData.h"
#include "ui/goods/RewardItemView.h"

/// A prize on the lucky wheel. The object is as large as the wheel and rotated, with the prize at its top.
class WheelSlotView : public RewardItemView {
public:
    void Setup(const WheelSlotData& slot);

    WheelSlotData data;
    Ref<Image> fan; ///< the sector behind the prize
};
