#pragma once

#include "ui/widgets/lists/DynamicScroller.h"
#include "ui/widgets/motion/TweenedValue.h"

class CommonUIEffect;
class Label;
class LoadingBar;
class OpacityUIEffect;
class RotateUIEffect;

/// Handles the buttons of the view Samples/Effects, for trying out the shared effects and a long list. The
/// game itself never opens this view.
class EffectsSample : public Component, public IDynamicScrollerDelegate {
public:
    int GetCellCount(DynamicScroller&) override { return 10'000; }
    float GetCellSize(DynamicScroller&, int) override { return 168; }
    DynamicScrollerCellView* GetCellView(DynamicScroller& scroller, int index) override;

    /// Fades the card out, and then in again as if it were the next one.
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
