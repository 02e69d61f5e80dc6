#include "ui/creatures/LivelyFigure.h"

#include "engine/animation/Tween.h"
#include "engine/core/Random.h"
#include "engine/core/Reflect.h"
#include "engine/core/Routine.h"
#include "engine/core/SceneObject.h"
#include "engine/core/Transform.h"
#include "engine/stage/SkeletonFigure.h"
#include "engine/stage/Stage.h"

REFLECT(LivelyFigure, Component) {}

void LivelyFigure::OnEnabled() {
    StartRoutine(Live());
}

void LivelyFigure::OnLateFrame() {
    // The last moment before it would be seen.
    if (!isAwaited || !GetComponentInChildren<SkeletonFigure>()) return;
    isAwaited = false;
    Tween::FinishAll(this);
    Leap();
}

void LivelyFigure::Leap() {
    // In a leap from the nearer side of the screen, told as a way: the goal moves with the window.
    const float screen = Stage::GetSize().x;
    const float width = screen / GetObject()->GetParent()->GetTransform()->GetScale().x;
    const Vec2 way = {GetTransform()->GetPosition().x < screen / 2 ? width / 2 : -width / 2, 0};
    const float delay = Random::Float(0, 0.3f);
    GetTransform()->SetLocalPosition(GetTransform()->GetLocalPosition() - way);
    Tween::MoveBy(this, way, 0.6f).Delay(delay);
    Tween::MoveBy(this, {0, width / 12}, 0.3f).Delay(delay).Loop(2, LoopType::Yoyo);
}

void LivelyFigure::Do(std::string_view animation) {
    auto* figure = GetComponentInChildren<SkeletonFigure>();
    if (!figure) return;
    figure->GetState().Play(0, animation, false);
    figure->GetState().Queue(0, figure->animation, true);
}

Routine LivelyFigure::Live() {
    constexpr std::string_view whims[] = {"action/idle/random-01", "action/idle/random-02",
                                          "action/idle/random-03", "action/idle/random-04"};
    while (true) {
        co_await Seconds(Random::Float(3, 9));
        Do(whims[Random::Int(0, 4)]);
    }
}

void LivelyFigure::OnPointerClick(const PointerEvent&) {
    Do("action/victory");
}
