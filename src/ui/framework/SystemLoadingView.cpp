/*
 * Spins the loading icon and, if Init got a time-out, hides the view once that has passed. OnFrame
 * compares the clock with the end time that Init stored; 0 means that no time-out is running.
 */
#include "ui/framework/SystemLoadingView.h"

#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/core/Transform.h"

REFLECT(SystemLoadingView, BaseUIView) {
    FIELDS(icon);
}

void SystemLoadingView::Init(double timeOut, Callback<BaseUIView*> completed) {
    const bool hasTimeOut = timeOut > 0;
    if (!hasTimeOut) {
        endTime = 0;
        completed(this); // there is no time-out to wait for
        return;
    }
    endTime = Clock::RealTime() + timeOut;
    onLoadingCompleted = std::move(completed);
}

void SystemLoadingView::OnFrame() {
    icon->SetLocalRotation(icon->GetLocalRotation() - 360 * Clock::Delta());
    if (endTime <= 0 || Clock::RealTime() < endTime) return;
    // Cleared before the callback runs, so that the callback may start a new time-out with Init.
    endTime = 0;
    Hide();
    const Callback<BaseUIView*> onCompleted = std::exchange(onLoadingCompleted, {});
    onCompleted(this);
}
