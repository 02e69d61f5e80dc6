#pragma once

#include "engine/core/Component.h"

#include <string>

class Image;
class LocalizedText;

/// One thing that a battle has dropped: its picture, how many there are and what it is called.
class DroppedItemSlotView : public Component {
public:
    void SetInfo(const std::string& id, int amount);

private:
    friend Reflection;

    Ref<LocalizedText> rewardAmountText;
    Ref<Image> itemIcon;
};
