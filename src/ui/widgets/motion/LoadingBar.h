#pragma once

#include "engine/core/Component.h"

class Label;
class RectTransform;

/// How far something is, as a bar that slides in and as a number:
///
///     <image id="loading" sprite="ui/progress/track" type="LoadingBar, Mask">
///       <image id="fillProcessBar" rect="fill" sprite="ui/progress/fill" color="accent"/>
///     </image>
class LoadingBar : public Component {
public:
    /// From 0 to 1.
    void SetProcess(float progress);

private:
    friend Reflection;

    /// Fills the bar in the layout, and is hidden left of it at 0.
    Ref<RectTransform> fillProcessBar;
    Ref<Label> processText;
};
