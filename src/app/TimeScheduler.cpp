#include "app/TimeScheduler.h"

#include "engine/core/Later.h"
#include "engine/core/SceneObject.h"

#include <algorithm>
#include <memory>
#include <vector>

namespace TimeScheduler {

namespace {

struct Timer {
    int number = 0;
    std::string name;
    Callback<> action;
};

std::vector<std::shared_ptr<Timer>> timers;

/// Returns an object of the current scene that owns the callbacks, so that timers end with their scene.
SceneObject* GetRoot() {
    static Ref<SceneObject> root;
    if (!root) {
        root = SceneObject::Create("TimeScheduler");
        timers.clear(); // their calls ended with the old root
    }
    return root;
}

void RemoveTimersOfEndedScene() {
    GetRoot(); // clears the list if the scene has changed
}

} // namespace

int Schedule(Callback<> action, double seconds, std::string_view eventName, TimeScheduleMode mode) {
    SceneObject* root = GetRoot();
    const bool callOldOnes = mode == TimeScheduleMode::TriggerOld;
    if (mode != TimeScheduleMode::Stack) RemoveByName(eventName, callOldOnes);

    const auto timer = std::make_shared<Timer>();
    timer->name = eventName;
    timer->action = std::move(action);
    const auto fire = [timer] {
        std::erase(timers, timer);
        timer->action();
    };
    timer->number = Later::Call(seconds, Callback<>(root, fire));
    timers.push_back(timer);
    return timer->number;
}

void Cancel(int number) {
    Later::Cancel(number);
    std::erase_if(timers, [number](const auto& timer) { return timer->number == number; });
}

void RemoveByName(std::string_view eventName, bool callThem) {
    RemoveTimersOfEndedScene();
    const auto hasName = [eventName](const auto& timer) { return timer->name == eventName; };
    Event<> removed;
    for (const auto& timer : timers) {
        if (!hasName(timer)) continue;
        Later::Cancel(timer->number);
        removed.Add(timer->action);
    }
    std::erase_if(timers, hasName);
    if (callThem) removed();
}

} // namespace TimeScheduler
