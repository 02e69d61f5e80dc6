#include "startup/LivelyFigure.h"

#include "engine/core/Random.h"
#include "engine/core/Reflect.h"
#include "engine/core/Routine.h"
#include "engine/core/SceneObject.h"
#include "engine/stage/SkeletonFigure.h"

REFLECT(LivelyFigure, Component) {}

void LivelyFigure::OnFirstFrame() {
    StartRoutine(Live());
}

void LivelyFigure::Do(std::string_view animation) {
    auto* figure = GetComponent<SkeletonFigure>();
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
