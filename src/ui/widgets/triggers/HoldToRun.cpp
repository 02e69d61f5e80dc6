#include "ui/widgets/triggers/HoldToRun.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/ui/EventSystem.h"

REFLECT(HoldToRun, Component) {
    OPTIONAL(target);
    FIELDS(callback, delay);
}

void HoldToRun::OnFirstFrame() {
    if (!target) target = GetObject();
    AddTriggerEntry(target, EventTrigger::Kind::PointerDown, {this, &HoldToRun::OnPress});
    AddTriggerEntry(target, EventTrigger::Kind::PointerUp, {this, &HoldToRun::OnRelease});
}

void HoldToRun::AddTriggerEntry(SceneObject* object, EventTrigger::Kind kind, Callback<> action) {
    if (object) CommonExtensions::GetOrAddComponent<EventTrigger>(object)->AddEntry(kind, std::move(action));
}

void HoldToRun::OnPress() {
    if (startTime < 0 && IsActiveAndEnabled()) startTime = Clock::UnscaledTime();
}

void HoldToRun::OnFrame() {
    const double held = Clock::UnscaledTime() - startTime;
    if (startTime < 0 || held < delay) return; // not pressed, or not long enough
    // Releasing the button mustn't count as a click, which would run the action once more.
    if (target) EventSystem::DropClicks(*target);
    // The number of calls per frame doubles every two seconds, up to 32.
    const int doublings = std::min(static_cast<int>(held * 0.5), 5);
    const int runs = 1 << doublings;
    // The action may end the hold, for instance by deactivating the object.
    for (int i = 0; i < runs && startTime >= 0; ++i) callback();
}
