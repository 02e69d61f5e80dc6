#pragma once

#include "ui/widgets/lists/DynamicScroller.h"
#include "ui/widgets/motion/TweenedValue.h"

class CommonUIEffect;
class Label;
class LoadingBar;
class OpacityUIEffect;
class RotateUIEffect;

/// The buttons of the view Samples/Effects, in which the shared effects and a long list can be tried. The
/// game never opens it.
class EffectsSample : public Component, public IDynamicScrollerDelegate {
public:
    int GetCellCount(DynamicScroller&) override { return 10'000; }
    float GetCellSize(DynamicScroller&, int) override { return 168; }
    DynamicScrollerCellView* GetCellView(DynamicScroller& scroller, int index) override;

    /// The card leaves, and the next one comes when it is gone.
    void Next();
    void Fold();
    void Hit();
    void Jump();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    friend Reflection;

    Ref<CommonUIEffect> card;
    Ref<RotateUIEffect> arrow;
    Ref<OpacityUIEffect> details;
    Ref<LoadingBar> loading;
    Ref<RectTransform> health;
    Ref<Label> healthText;
    Ref<DynamicScroller> creatures;
    Ref<DynamicScrollerCellView> entryTemplate;

    bool isFolded = false;
    float progress = 0;
    TweenedValue hp;
    int jumpTarget = 0;
};
