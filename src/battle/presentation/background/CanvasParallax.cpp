/*
 * Moves and fades a backdrop made of canvas layers, where its base class slides sprites. OnCreated
 * collects the canvas, its group and the layers' container, which the other methods use unchecked,
 * so it has to run first. MoveTo fades the group as a whole and leaves the sliding to Move.
 */
#include "battle/presentation/background/CanvasParallax.h"

#include "app/util/CommonExtensions.h"
#include "engine/animation/Tween.h"
#include "engine/core/Later.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/AspectFitter.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"

REFLECT(CanvasParallax, MorvaleRuinParallax) {
    FIELDS(moveStep, duration, ease);
    METHODS(MoveLeft, MoveRight);
}

void CanvasParallax::OnCreated() {
    canvasGroup = CommonExtensions::GetOrAddComponent<CanvasGroup>(this);
    canvas = CommonExtensions::GetOrAddComponent<Canvas>(this);
    canvas->SetMode(Canvas::Mode::World);
    container = GetObject()->Find("Layers");
    constexpr float worldUnitsPerPixel = 0.02f;
    GetTransform()->SetLocalScale({worldUnitsPerPixel, worldUnitsPerPixel});
    CommonExtensions::DisableComponent<AspectFitter>(GetObject());
}

void CanvasParallax::Move(Vec2 step, bool isAnimated) {
    Vec2 layerStep; // each layer moves one step further than the one behind it
    // The children have to be ordered from back to front. With a step of -40 in x, the first moves
    // by 0, the second by -40 and the third by -80.
    for (const SceneObject* layer : container->GetChildren()) {
        RectTransform* rect = layer->GetRectTransform();
        const Vec2 target = rect->GetAnchoredPosition() + layerStep;
        Tween::StopAll(rect);
        if (isAnimated) {
            Tween::MoveAnchoredTo(rect, target, duration).Ease(ease);
        } else {
            rect->SetAnchoredPosition(target);
        }
        layerStep += step;
    }
}

void CanvasParallax::MoveTo(bool isShown, float, float seconds, Ease curve, Callback<> onComplete) {
    // Stored because Move reads the fields, so a later MoveLeft or MoveRight uses these values
    // too.
    duration = seconds;
    ease = curve;
    // A fade from an earlier change may still be waiting, and it could hide a backdrop that is
    // shown again.
    Tween::StopAll(canvasGroup.Get());
    // The old background fades out only after the new one has faded in.
    Tween::FadeTo(canvasGroup, isShown ? 1.0f : 0.0f, duration).Delay(isShown ? 0 : 2 * duration);
    constexpr bool isAnimated = true;
    Move({-moveStep, 0}, isAnimated);
    // Called once, when the slide ends, and not for each layer as in the base class. With 2
    // seconds, a hidden backdrop only starts to fade at 4.
    Later::Call(duration, std::move(onComplete));
}

void CanvasParallax::SetAlpha(float alpha) {
    canvasGroup->SetAlpha(alpha);
}

void CanvasParallax::SetSortingOrder(int order) {
    canvas->SetSortingOrder(order);
}
