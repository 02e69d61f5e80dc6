#pragma once

#include "battle/presentation/background/MorvaleRuinParallax.h"
#include "engine/core/Math.h"

class Canvas;
class CanvasGroup;

/// A backdrop whose layers are images on a canvas in the world: the children of its "Layers". Each goes one
/// step further than the one behind it, and the hindmost stays.
class CanvasParallax : public MorvaleRuinParallax {
public:
    void Init(ParallaxType, int, float) override {}
    void FillSprites(Callback<> onFilled) override { onFilled(); }
    /// One step to the left, whatever the wave.
    void MoveTo(bool isShown, float wave, float seconds, Ease curve, Callback<> onComplete) override;
    void SetAlpha(float alpha) override;
    void SetSortingOrder(int order) override;

    void MoveLeft() { Move({moveStep, 0}, true); }
    void MoveRight() { Move({-moveStep, 0}, true); }
    /// Adds to where the layers are.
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
