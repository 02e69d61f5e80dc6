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
    constexpr float unitsInWorld = 0.02f;
    const auto take = [this]<class T>(Ref<T>& part) {
        part = GetComponent<T>();
        if (!part) part = GetObject()->AddComponent<T>();
    };
    take(canvasGroup);
    take(canvas);
    canvas->SetMode(Canvas::Mode::World);
    container = GetObject()->Find("Layers");
    GetTransform()->SetLocalScale({unitsInWorld, unitsInWorld});
    CommonExtensions::DisableComponent<AspectFitter>(GetObject());
}

void CanvasParallax::Move(Vec2 step, bool isAnimated) {
    float index = 0;
    for (const SceneObject* layer : container->GetChildren()) {
        RectTransform* place = layer->GetRectTransform();
        const Vec2 target = place->GetAnchoredPosition() + step * index++;
        Tween::StopAll(place);
        if (isAnimated) {
            Tween::MoveAnchoredTo(place, target, duration).Ease(ease);
        } else {
            place->SetAnchoredPosition(target);
        }
    }
}

void CanvasParallax::MoveTo(bool isShown, float, float seconds, Ease curve, Callback<> onComplete) {
    duration = seconds;
    ease = curve;
    Tween::StopAll(canvasGroup.Get());
    Tween::FadeTo(canvasGroup, isShown ? 1.0f : 0.0f, duration).Delay(isShown ? 0 : 2 * duration);
    Move({-moveStep, 0}, true);
    Later::Call(duration, std::move(onComplete));
}

void CanvasParallax::SetAlpha(float alpha) {
    canvasGroup->SetAlpha(alpha);
}

void CanvasParallax::SetSortingOrder(int order) {
    canvas->SetSortingOrder(order);
}
