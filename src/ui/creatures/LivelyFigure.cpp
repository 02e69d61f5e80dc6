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
    StartRoutine(PlayRandomIdles());
}

void LivelyFigure::OnLateFrame() {
    // Late in the frame, so that the figure is never drawn at its final position before the leap.
    if (!isLeapPending || !GetComponentInChildren<SkeletonFigure>()) return;
    isLeapPending = false;
    Tween::FinishAll(this);
    StartLeap();
}

void LivelyFigure::StartLeap() {
    // Leap in from the nearer side of the screen. The movement is relative, since resizing the window also
    // moves the figure.
    const float screenWidth = Stage::GetSize().x;
    // This is the same width in the parent's units.
    const float width = screenWidth / GetObject()->GetParent()->GetTransform()->GetScale().x;
    const bool isOnTheLeft = GetTransform()->GetPosition().x < screenWidth / 2;
    const Vec2 way = {isOnTheLeft ? width / 2 : -width / 2, 0};
    const float delay = Random::Float(0, 0.3f);
    GetTransform()->SetLocalPosition(GetTransform()->GetLocalPosition() - way);
    Tween::MoveBy(this, way, 0.6f).Delay(delay);
    Tween::MoveBy(this, {0, width / 12}, 0.3f).Delay(delay).Loop(2, LoopType::Yoyo); // up and down again
}

void LivelyFigure::PlayOnce(std::string_view animation) {
    auto* figure = GetComponentInChildren<SkeletonFigure>();
    if (!figure) return;
    figure->GetState().Play(0, animation, false);
    figure->GetState().Queue(0, figure->animation, true);
}

Routine LivelyFigure::PlayRandomIdles() {
    constexpr std::string_view idles[] = {"action/idle/random-01", "action/idle/random-02",
                                          "action/idle/random-03", "action/idle/random-04"};
    while (true) {
        co_await Seconds(Random::Float(3, 9));
        PlayOnce(idles[Random::Int(0, std::size(idles))]);
    }
}

void LivelyFigure::OnPointerClick(const PointerEvent&) {
    PlayOnce("action/victory");
}
