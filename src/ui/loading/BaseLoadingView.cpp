#include "ui/loading/BaseLoadingView.h"

#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "ui/widgets/motion/CommonUIEffect.h"
#include "ui/widgets/motion/LoadingBar.h"

#include <algorithm>

REFLECT(BaseLoadingView, BaseUIView) {
    FIELD(loadingBar);
}

void BaseLoadingView::SetTargetProcess(float process, bool isImmediate) {
    targetProcess = process;
    if (!isImmediate) return;
    currentProcess = process;
    OnProcessChanged(process); // even if it is 0, since the bar is full in the layout
}

void BaseLoadingView::OnFrame() {
    if (currentProcess == targetProcess) return; // reached without moving: see SetTargetProcess
    // The bar stops slightly beyond the target, so that rounding can't keep it below.
    const float end = targetProcess + 0.005f;
    const float maxStep = 0.4f * Clock::Delta();
    const float before = currentProcess;
    currentProcess += std::clamp(end - before, -maxStep, maxStep);
    const bool hasMoved = currentProcess != before;
    if (hasMoved) OnProcessChanged(currentProcess);
}

void BaseLoadingView::OnProcessChanged(float process) {
    if (loadingBar) loadingBar->SetProcess(std::min(process, 1.0f));
}

void BaseLoadingView::FadeOut() {
    if (isFading) return;
    isFading = true;
    auto* effect = GetComponent<CommonUIEffect>();
    if (!effect) effect = GetObject()->AddComponent<CommonUIEffect>();
    effect->fadeOutTransitions = {TransitionData::CreateAlpha(1, 0, 0.2f)};
    effect->TransitionOut({GetObject(), [object = GetObject()] { object->Destroy(); }});
}
