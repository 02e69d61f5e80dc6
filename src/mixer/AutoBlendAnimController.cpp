/*
 * Starts small looping layers when "action/idle/normal" starts on track 0, and fades them out when
 * another animation starts there. Layers that don't depend on idling are queued once, on the first
 * frame.
 */
#include "mixer/AutoBlendAnimController.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/stage/SkeletonFigure.h"

#include <fmt/format.h>

REFLECT(AutoBlendAnimController, Component) {}

namespace {

/// Layer n plays on track n + 1, above the main animation on track 0.
constexpr int Layers = AnimationState::TrackCount - 1;

} // namespace

void AutoBlendAnimController::OnCreated() {
    figure = GetComponent<SkeletonFigure>();
    if (figure) figure->GetState().onStart.Add(this, &AutoBlendAnimController::OnStart);
}

void AutoBlendAnimController::OnFirstFrame() {
    for (int layer = 0; figure && layer < Layers; ++layer)
        figure->GetState().Queue(layer + 1, fmt::format("action/mix/{}-animation", layer), true);
}

void AutoBlendAnimController::OnStart(TrackEntry& entry) {
    // Without this check, the start of a layer would count as a main animation other than idle,
    // and would fade the layers out.
    if (entry.track != 0) return; // the other tracks play the layers
    constexpr float fadeSeconds = 0.1f;
    constexpr bool isLoop = true;
    AnimationState& state = figure->GetState();
    for (int layer = 0; layer < Layers; ++layer) {
        const std::string name = fmt::format("action/mix/normal-{}-animation", layer);
        // Tracks for which the skeleton has no "normal" animation are left alone, so what was
        // queued there on the first frame keeps playing.
        if (!figure->GetSkeleton().GetData()->FindAnimation(name)) continue;
        if (entry.animation->name != "action/idle/normal") {
            state.FadeOut(layer + 1, fadeSeconds);
        } else if (!state.GetCurrent(layer + 1)) {
            state.Play(layer + 1, name, isLoop);
        }
    }
}
