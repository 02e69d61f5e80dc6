#pragma once

#include "engine/animation/Tween.h"
#include "engine/core/Component.h"
#include "engine/core/Math.h"

class CanvasGroup;
class Graphic;
class RectTransform;

/// Base of components that repeat an animation from their first frame on. Layouts set them up:
///
///     <image sprite="icons/gift" type="FadeLoop" end-value="0.4" loop-type="Yoyo" ease="InOutSine"/>
class TweenLoop : public Component {
public:
    float duration = 1;
    int loops = -1; ///< -1 repeats it forever
    LoopType loopType = LoopType::Incremental;
    Ease ease = Ease::Linear;

protected:
    virtual Tween Start() = 0;
    void OnFirstFrame() override { Start().Loop(loops, loopType).Ease(ease); }
};

// Each of these animates `target`, or by default its own object.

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

/// Rotates the target about its centre to 360 degrees, counter-clockwise.
class RotateLoop : public TweenLoop {
public:
    Ref<RectTransform> target;

protected:
    Tween Start() override;
};
