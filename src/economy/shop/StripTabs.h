#pragma once

#include "engine/animation/Tween.h"
#include "engine/core/Component.h"

class ScrollView;
class Toggle;
class ToggleGroup;

/// Tabs above a strip that scrolls sideways. Each tab scrolls to the part of the strip with its name. If the
/// player scrolls the strip, the nearest part's tab is selected.
class StripTabs : public Component {
public:
    /// Jumps to the first tab without an animation.
    void Reset();
    /// Shows or hides a part of the strip together with its tab.
    void SetPartVisible(const std::string& name, bool isVisible);

protected:
    void OnCreated() override;

private:
    friend Reflection;

    void OnTabChanged(bool isOn);
    void OnStripMoved();
    void SetScrollPosition(float position);
    /// The strip's scroll value, from 0 to 1, at which the tab's part is visible.
    float GetScrollPosition(const Toggle& tab) const;

    Ref<ToggleGroup> tabs;
    Ref<ScrollView> shelves;
    Tween scrollTween;
};
