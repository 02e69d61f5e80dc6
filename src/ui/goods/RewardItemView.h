#pragma once

#include "engine/core/Component.h"
#include "models/economy/RewardItem.h"

#include <string>

class Image;
class Label;

/// A reward in a list: its icon and amount.
class RewardItemView : public Component {
public:
    void Setup(const RewardInfo& info);
    void Setup(const RewardItem& item) { Setup(item.ToRewardInfo()); }

    /// The reward's name without the amount: "Gold", "Wooden Chest".
    static std::string GetName(const RewardInfo& info);

    RewardInfo reward;

    std::string prefix; ///< shown before the amount
    Ref<Image> iconImage;
    Ref<Label> amountText;
    Ref<Label> nameText;
};
