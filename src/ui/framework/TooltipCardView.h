#pragma once

#include "engine/core/Component.h"

#include <string>

class Label;

/// What a tooltip shows about a card.
struct TooltipCardInfo {
    std::string name;
};

/// A card beside a tooltip.
class TooltipCardView : public Component {
public:
    void Setup(const TooltipCardInfo& cardInfo);

    Ref<Label> textName;
};
