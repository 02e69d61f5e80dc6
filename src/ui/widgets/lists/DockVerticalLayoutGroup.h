#pragma once

#include "engine/ui/LayoutGroup.h"

/// Stacks its children, each with its own height. The last one gets the remaining height.
class DockVerticalLayoutGroup : public LayoutGroup {
public:
    float spacing = 0;

    void CalculateLayoutInput(int axis) override;
    void SetLayout(int axis) override;
};
