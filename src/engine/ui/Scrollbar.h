#pragma once

#include "engine/ui/Slider.h"

class ScrollView;

/// Shows which part of a scroll view's content is seen, and scrolls it. It can't be seen while there is
/// nothing to scroll.
class Scrollbar : public Slider {
public:
    /// The view that it belongs to; the one around it when unset.
    Ref<ScrollView> scrolls;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    ScrollView* GetView() const;
    void FollowView();
    void MoveView();
};
