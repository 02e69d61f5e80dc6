#pragma once

#include "models/economy/UserWheelData.h"
#include "ui/goods/RewardItemView.h"

/// A prize on the lucky wheel. Its object is as large as the wheel and turned, with the prize at its top.
class WheelSlotView : public RewardItemView {
public:
    void Setup(const WheelSlotData& slot);

    WheelSlotData data;
    Ref<Image> fan; ///< its part of the disc
};
