#pragma once

#include "engine/core/Component.h"

#include <string>

class Label;

/// What a tip tells of a card.
struct TooltipCardInfo {
    std::string name;
};

/// A card beside a tip.
class TooltipCardView : public Component {
public:
    void Setup(const TooltipCardInfo& cardInfo);

    Ref<Label> textName;
};
