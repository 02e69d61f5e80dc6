#pragma once

#include "engine/core/Component.h"

class Label;
class RectTransform;

/// Shows progress as a bar that slides in, and in percent:
///
///     <image id="loading" sprite="ui/progress/track" type="LoadingBar, Mask">
///       <image id="fillProcessBar" rect="fill" sprite="ui/progress/fill" color="accent"/>
///     </image>
class LoadingBar : public Component {
public:
    /// `progress` goes from 0 to 1.
    void SetProcess(float progress);

private:
    friend Reflection;

    /// The moving part. It covers the whole bar at 1, and is hidden to the left of it at 0.
    Ref<RectTransform> fillProcessBar;
    Ref<Label> processText;
};
