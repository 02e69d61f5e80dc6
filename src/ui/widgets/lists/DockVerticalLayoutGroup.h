#pragma once

#include "engine/ui/LayoutGroup.h"

/// Stacks its children at their own heights; the last one gets the rest.
class DockVerticalLayoutGroup : public LayoutGroup {
public:
    float spacing = 0;

    void CalculateLayoutInput(int axis) override;
    void SetLayout(int axis) override;
};
