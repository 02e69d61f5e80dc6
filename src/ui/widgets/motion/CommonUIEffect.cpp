#include "ui/widgets/motion/CommonUIEffect.h"

#include "engine/animation/TweenSequence.h"
#include "engine/core/Reflect.h"

REFLECT(CommonUIEffect, Component) {
    FIELDS(fadeInTransitions, fadeOutTransitions);
}

void CommonUIEffect::Play(const std::vector<TransitionData>& transitions, Callback<> completed) {
    if (!transitions.empty()) ClearAllEffect();
    onceComplete = std::move(completed);
    if (transitions.empty()) return Complete();
    TweenSequence all(this);
    constexpr float start = 0; // they run at the same time
    for (const TransitionData& one : transitions) all.Insert(start, one.Play(*GetObject()));
    playing = all.Unscaled().Then(this, &CommonUIEffect::Complete);
}

/// The callback may start the next transitions, so it is cleared before the call.
void CommonUIEffect::Complete() {
    const Callback<> completed = std::exchange(onceComplete, {});
    completed();
}

void CommonUIEffect::ClearAllEffect() {
    onceComplete = {};
    playing.Finish();
}

void CommonUIEffect::ForceIn() {
    playing.Stop();
    for (const TransitionData& one : fadeInTransitions) one.Play(*GetObject()).Finish();
}
