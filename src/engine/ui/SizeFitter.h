#pragma once

#include "engine/core/Component.h"
#include "engine/ui/LayoutElement.h"

/// Gives its object the size that its text, its picture or the layout group on it requests.
class SizeFitter : public Component, public ILayoutController {
public:
    enum class Fit { None, Min, Preferred };

    Fit GetFit(int axis) const { return axis == 0 ? fitWidth : fitHeight; }
    void SetFit(int axis, Fit fit);

    /// Called by the layout. Other code may call it too, for the width (axis 0) and then for the height.
    void SetLayout(int axis) override;

protected:
    void OnEnabled() override;

private:
    friend Reflection;
    Fit fitWidth = Fit::None;
    Fit fitHeight = Fit::None;
};
