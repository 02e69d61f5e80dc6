/*
 * Turns the state changes of a Selectable on the same object into a spring movement of the local
 * scale. Each accepted change stops the running routine and starts another from the current scale,
 * but without its speed. Scale and pivot are saved when a movement starts from rest, and restored
 * once the widget is back or gets disabled.
 */
#include "engine/ui/PressEffect.h"

#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Selectable.h"

REFLECT(PressEffect, Component) {
    FIELDS(depth);
}

void PressEffect::OnCreated() {
    if (auto* widget = GetComponent<Selectable>())
        widget->onStateChanged.Set(this, &PressEffect::OnStateChanged);
}

void PressEffect::OnStateChanged(Selectable::State state) {
    const bool isPressed = state == Selectable::State::Pressed;
    if (isPressed == wasPressed || !IsActiveAndEnabled() || !GetObject()->IsActiveInTree()) return;
    wasPressed = isPressed;
    running.Stop();
    // A press during the way back must keep the saved values, since the current scale and pivot
    // aren't the normal ones then.
    if (!isMoving) StartMoving();
    running = StartRoutine(Move(isPressed ? depth : 0));
}

/// Changes the pivot of a rectangle without moving the rectangle.
static void MovePivot(RectTransform& rect, Vec2 pivot) {
    const Vec2 min = rect.GetOffsetMin();
    const Vec2 max = rect.GetOffsetMax();
    rect.SetPivot(pivot);
    rect.SetOffsets(min, max);
}

/// Widgets shrink towards their middle, wherever the layout has put the pivot.
void PressEffect::StartMoving() {
    isMoving = true;
    normalScale = GetTransform()->GetLocalScale();
    RectTransform* rect = GetRectTransform();
    if (!rect) return;
    ownPivot = rect->GetPivot();
    MovePivot(*rect, {0.5f, 0.5f});
}

Routine PressEffect::Move(float to) {
    // A spring with little friction, so that the widget grows slightly too large before it comes to rest.
    constexpr float strength = 900;
    // Below 2 * sqrt(900) = 60, the spring overshoots.
    constexpr float friction = 32;
    float speed = 0;
    while (std::abs(shrunkBy - to) > 0.0005f || std::abs(speed) > 0.01f) {
        // A long frame counts as 1/30 s, because larger steps could make the spring swing ever
        // wider.
        const float time = std::min(Clock::UnscaledDelta(), 1 / 30.0f);
        speed += ((to - shrunkBy) * strength - speed * friction) * time;
        Shrink(shrunkBy + speed * time);
        co_await NextFrame();
    }
    Shrink(to);
    if (to == 0) FinishMoving();
}

void PressEffect::Shrink(float share) {
    shrunkBy = share;
    GetTransform()->SetLocalScale(normalScale * (1 - share));
}

void PressEffect::FinishMoving() {
    isMoving = false;
    Shrink(0);
    if (GetRectTransform()) MovePivot(*GetRectTransform(), ownPivot);
}

// Restores the scale and pivot at once, since the stopped routine can't do it anymore.
void PressEffect::OnDisabled() {
    running.Stop();
    wasPressed = false;
    if (isMoving) FinishMoving();
}
