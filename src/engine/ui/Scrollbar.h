#pragma once

#include "engine/ui/Slider.h"

class ScrollView;

/// Shows which part of a scroll view's content is visible, and scrolls it. Hidden if all of it is visible.
class Scrollbar : public Slider {
public:
    /// The view that it scrolls; the nearest one around it if unset.
    Ref<ScrollView> scrolls;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    ScrollView* GetView() const;
    void FollowView();
    void MoveView();
};
