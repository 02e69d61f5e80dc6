#pragma once

#include "battle/presentation/background/MorvaleRuinParallax.h"
#include "engine/core/Math.h"

class Canvas;
class CanvasGroup;

/// A backdrop whose layers are images on a canvas in the world, namely the children of its "Layers" object.
/// Each layer moves one step further than the one behind it; the one at the back stays in place.
class CanvasParallax : public MorvaleRuinParallax {
public:
    void Init(ParallaxType, int, float) override {}
    void FillSprites(Callback<> onFilled) override { onFilled(); }
    /// Moves the layers one step, like MoveRight, whatever `wave` is.
    void MoveTo(bool isShown, float wave, float seconds, Ease curve, Callback<> onComplete) override;
    void SetAlpha(float alpha) override;
    void SetSortingOrder(int order) override;

    void MoveLeft() { Move({moveStep, 0}, true); }
    void MoveRight() { Move({-moveStep, 0}, true); }
    /// `step` is relative to the layers' current positions.
    void Move(Vec2 step, bool isAnimated);

protected:
    void OnCreated() override;

private:
    friend Reflection;

    Ref<Canvas> canvas;
    Ref<CanvasGroup> canvasGroup;
    Ref<SceneObject> container;

    float moveStep = 40;
    float duration = 2;
    Ease ease = Ease::OutSine;
};
