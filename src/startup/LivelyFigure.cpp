/*
 * Makes a figure leap in from the side and then play short animations at random intervals or when
 * clicked. Both triggers go through Do, which plays one animation and lets the figure fall back to
 * its usual one.
 */
#include "startup/LivelyFigure.h"

#include "engine/animation/Tween.h"
#include "engine/core/Random.h"
#include "engine/core/Reflect.h"
#include "engine/core/Routine.h"
#include "engine/core/SceneObject.h"
#include "engine/core/Transform.h"
#include "engine/stage/SkeletonFigure.h"
#include "engine/stage/Stage.h"

REFLECT(LivelyFigure, Component) {}

void LivelyFigure::OnFirstFrame() {
    // In a leap from the nearer side of the screen.
    const Vec2 place = GetTransform()->GetPosition();
    const float width = Stage::GetSize().x;
    // Starts half a screen width further out on the nearer side. With a width of 1200, a figure
    // placed at x = 300 starts at -300, and one at 900 starts at 1500.
    GetTransform()->SetPosition(place + Vec2(place.x < width / 2 ? -width / 2 : width / 2, 0));
    Tween::JumpTo(this, place, width / 12, 0.6f).Delay(Random::Float(0, 0.3f));
    StartRoutine(Live());
}

void LivelyFigure::Do(std::string_view animation) {
    auto* figure = GetComponentInChildren<SkeletonFigure>();
    // The figure is looked up on each call, and without one the request is simply dropped.
    if (!figure) return;
    figure->GetState().Play(0, animation, false);
    figure->GetState().Queue(0, figure->animation, true);
}

Routine LivelyFigure::Live() {
    constexpr std::string_view whims[] = {"action/idle/random-01", "action/idle/random-02",
                                          "action/idle/random-03", "action/idle/random-04"};
    while (true) {
        // Waiting comes first. The leap is over after at most 0.3 + 0.6 = 0.9 seconds, so the
        // earliest whim, after 3 seconds, doesn't interrupt it.
        co_await Seconds(Random::Float(3, 9));
        Do(whims[Random::Int(0, 4)]);
    }
}

void LivelyFigure::OnPointerClick(const PointerEvent&) {
    Do("action/victory");
}
