#include "engine/core/Component.h"

#include "engine/core/CallList.h"
#include "engine/core/SceneObject.h"

Component::Component() {
    static std::uint64_t lastNumber = 0;
    number = ++lastNumber;
}

Component::~Component() = default;

Transform* Component::GetTransform() const {
    return object->GetTransform();
}
RectTransform* Component::GetRectTransform() const {
    return object->GetRectTransform();
}

void Component::SetEnabled(bool value) {
    if (enabled == value) return;
    enabled = value;
    Refresh();
}

RoutineHandle Component::StartRoutine(Routine routine) {
    if (!object || !object->IsActiveInTree() || isEnding) {
        Log::Warning("{} starts no routine: it is switched off", object ? object->GetPath() : type->name);
        return {};
    }
    hasRoutines = true;
    return Routines::Start(this, std::move(routine));
}

void Component::StopRoutines() {
    if (std::exchange(hasRoutines, false)) Routines::StopAll(this);
}

void Component::Call(void (Component::*hook)(), const char* name) {
    try {
        (this->*hook)();
    } catch (...) {
        Log::Exception(fmt::format("{} ({}) failed in {}", object->GetPath(), type->name, name));
    }
}

void Component::Refresh() {
    const bool isObjectActive = object && object->IsActiveInTree() && !isEnding;
    if (isObjectActive && !isCreated) {
        isCreated = true;
        Call(&Component::OnCreated, "OnCreated");
        // The hook may have changed any switch, or ended the component.
        return Refresh();
    }
    const bool wanted = isObjectActive && enabled;
    if (wanted == isActive) return;
    isActive = wanted;
    const bool awaitsFirstFrame = Has(Hooks::FirstFrame) && !hadFirstFrame;
    if (wanted) {
        if (Has(Hooks::Frame)) CallList::Frames().Add(this);
        if (Has(Hooks::LateFrame)) CallList::LateFrames().Add(this);
        if (awaitsFirstFrame) CallList::AddFirstFrame(this);
        Call(&Component::OnEnabled, "OnEnabled");
    } else {
        if (Has(Hooks::Frame)) CallList::Frames().Remove(this);
        if (Has(Hooks::LateFrame)) CallList::LateFrames().Remove(this);
        if (awaitsFirstFrame) CallList::ForgetFirstFrame(this);
        Call(&Component::OnDisabled, "OnDisabled");
    }
}

void Component::RunChangeHook(unsigned hook) {
    if (hook == Hooks::Switched) {
        Refresh();
        if (!object->IsActiveInTree()) StopRoutines();
        return;
    }
    // A hook that causes what it tells of, as one that sorts the children does, is called again when it has
    // returned. Within itself it could run as deep as there are children.
    hooksDueAgain |= hook;
    if (runningHooks & hook) return;
    runningHooks |= hook;
    for (int calls = 0; (hooksDueAgain & hook) && isCreated && !isEnding; ++calls) {
        if (calls == 100) {
            Log::Error("{} ({}) causes its own changes without end", object->GetPath(), type->name);
            break;
        }
        hooksDueAgain &= ~hook;
        if (hook == Hooks::Moved && isActive) Call(&Component::OnMoved, "OnMoved");
        if (hook == Hooks::Resized) Call(&Component::OnResized, "OnResized");
        if (hook == Hooks::ParentChanged) Call(&Component::OnParentChanged, "OnParentChanged");
        if (hook == Hooks::ChildrenChanged) Call(&Component::OnChildrenChanged, "OnChildrenChanged");
    }
    runningHooks &= ~hook;
}

void Component::End() {
    if (IsDestroyed()) return;
    isEnding = true;
    Refresh();
    StopRoutines();
    if (std::exchange(isCreated, false)) Call(&Component::OnDestroyed, "OnDestroyed");
    EndLife();
}
