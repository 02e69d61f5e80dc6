#pragma once

#include "engine/core/Component.h"

#include <string>

class Image;
class LocalizedText;

/// An item that was dropped in a battle: its picture, amount and name.
class DroppedItemSlotView : public Component {
public:
    void SetInfo(const std::string& id, int amount);

private:
    friend Reflection;

    Ref<LocalizedText> rewardAmountText;
    Ref<Image> itemIcon;
};
