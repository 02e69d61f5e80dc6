#pragma once

#include "engine/animation/Tween.h"
#include "engine/core/Component.h"
#include "engine/core/Math.h"

class CanvasGroup;
class Graphic;
class RectTransform;

/// Keeps something in motion from its first frame on, written down in a layout:
///
///     <image sprite="icons/gift" type="FadeLoop" end-value="0.4" loop-type="Yoyo" ease="InOutSine"/>
class TweenLoop : public Component {
public:
    float duration = 1;
    int loops = -1; ///< -1 for ever
    LoopType loopType = LoopType::Incremental;
    Ease ease = Ease::Linear;

protected:
    virtual Tween Start() = 0;
    void OnFirstFrame() override { Start().Loop(loops, loopType).Ease(ease); }
};

// Each moves its own object unless it has another target.

class FadeLoop : public TweenLoop {
public:
    Ref<Graphic> target;
    float endValue = 1;

protected:
    Tween Start() override;
};

/// Fades everything below a CanvasGroup.
class FadeLoopGroup : public TweenLoop {
public:
    Ref<CanvasGroup> target;
    float endValue = 1;

protected:
    Tween Start() override;
};

class LocalMoveLoop : public TweenLoop {
public:
    Ref<RectTransform> target;
    Vec2 moveBy = {10, 10};

protected:
    Tween Start() override;
};

/// Turns about its middle to 360 degrees, counter-clockwise.
class RotateLoop : public TweenLoop {
public:
    Ref<RectTransform> target;

protected:
    Tween Start() override;
};
