#include "ui/loading/BaseLoadingView.h"

#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"

#include <algorithm>

REFLECT(BaseLoadingView, Component) {}

void BaseLoadingView::SetTargetProcess(float process, bool isImmediate) {
    targetProcess = process;
    if (isImmediate) currentProcess = process;
}

void BaseLoadingView::OnFrame() {
    constexpr float ahead = 0.005f; // so that it arrives
    const float most = 0.4f * Clock::Delta();
    currentProcess += std::clamp(targetProcess + ahead - currentProcess, -most, most);
}
