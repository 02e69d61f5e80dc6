#include "ui/framework/SystemLoadingView.h"

#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/core/Transform.h"

REFLECT(SystemLoadingView, BaseUIView) {
    FIELDS(icon);
}

void SystemLoadingView::Init(double timeOut, Callback<BaseUIView*> completed) {
    endTime = timeOut > 0 ? Clock::RealTime() + timeOut : 0;
    if (timeOut > 0) {
        onLoadingCompleted = std::move(completed);
    } else {
        completed(this);
    }
}

void SystemLoadingView::OnFrame() {
    icon->SetLocalRotation(icon->GetLocalRotation() - 360 * Clock::Delta());
    if (endTime <= 0 || Clock::RealTime() < endTime) return;
    endTime = 0;
    Hide();
    const Callback<BaseUIView*> onCompleted = std::exchange(onLoadingCompleted, {});
    onCompleted(this);
}
