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
    if (currentProcess == targetProcess) return;
    constexpr float ahead = 0.005f; // goes slightly too far, so that rounding can't keep it below the target
    const float maxStep = 0.4f * Clock::Delta();
    const float before = currentProcess;
    currentProcess += std::clamp(targetProcess + ahead - before, -maxStep, maxStep);
    if (currentProcess != before) OnProcessChanged(currentProcess);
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
