#pragma once

#include "engine/animation/Tween.h"
#include "engine/core/Component.h"

class ScrollView;
class Toggle;
class ToggleGroup;

/// Tabs over a strip that scrolls sideways. Each brings its part of the strip, the one that is named like it,
/// and follows when the player draws the strip himself.
class StripTabs : public Component {
public:
    /// Back to the first tab, at once.
    void Reset();
    /// A part that isn't there has no tab either.
    void SetPartVisible(const std::string& name, bool isVisible);

protected:
    void OnCreated() override;

private:
    friend Reflection;

    void OnTabChanged(bool isOn);
    void OnStripMoved();
    void SetScrollPosition(float position);
    /// How far the strip is scrolled when the part of that tab is seen, from 0 to 1.
    float GetScrollPosition(const Toggle& tab) const;

    Ref<ToggleGroup> tabs;
    Ref<ScrollView> shelves;
    Tween scrollTween;
};
