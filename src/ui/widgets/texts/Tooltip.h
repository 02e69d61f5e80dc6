#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

#include <string>

class Label;

/// A bubble with a text that follows the finger and stays within an area. See TooltipSystem.
class Tooltip : public Component {
public:
    void Show(const std::string& text);
    void Hide();

protected:
    void OnFrame() override;

private:
    friend Reflection;

    void FollowTouch();
    void FitInParent();

    /// The area, and the bubble in it, which adapts its size to the text.
    Ref<RectTransform> parentRect;
    Ref<RectTransform> displayRect;
    Ref<Label> tipText;
    Vec2 lastTouch;
};
