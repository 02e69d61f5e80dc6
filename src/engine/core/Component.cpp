/*
 * Drives a component through its life, from creation over activation to destruction. Refresh
 * compares the wanted state with isActive and runs the hooks for the difference; SetEnabled, the
 * Switched flag and End all lead to it. Since hooks may call back into these methods, each flag is
 * changed before the hook that depends on it runs. Reports of changes in the tree go through
 * RunChangeHook instead, which repeats a hook rather than nesting it.
 */
#include "engine/core/Component.h"

#include "engine/core/CallList.h"
#include "engine/core/SceneObject.h"

Component::Component() {
    static std::uint64_t lastNumber = 0;
    ++lastNumber;
    creationNumber = lastNumber;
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
    // Only the object has to be active: a disabled component can still start routines.
    if (!object || !object->IsActiveInTree() || isDestroying) {
        Log::Warning("{} can't start a routine: it isn't active", object ? object->GetPath() : type->name);
        return {};
    }
    // Set before the start, since the routine runs at once and may itself call StopRoutines, which
    // does nothing without this flag.
    hasRoutines = true;
    return Routines::Start(this, std::move(routine));
}

void Component::StopRoutines() {
    if (!hasRoutines) return;
    hasRoutines = false;
    Routines::StopAll(this);
}

void Component::CallHook(void (Component::*hook)(), const char* name) {
    try {
        (this->*hook)();
    } catch (...) {
        Log::Exception(fmt::format("{} ({}) failed in {}", object->GetPath(), type->name, name));
    }
}

void Component::Refresh() {
    const bool isObjectActive = object && object->IsActiveInTree() && !isDestroying;
    if (isObjectActive && !isCreated) {
        // Set first, so that a Refresh from inside OnCreated doesn't call it again.
        isCreated = true;
        CallHook(&Component::OnCreated, "OnCreated");
        // Start again, since the hook may have disabled or destroyed the component.
        return Refresh();
    }
    const bool shouldBeActive = isObjectActive && enabled;
    if (shouldBeActive == isActive) return;
    isActive = shouldBeActive;
    // A component disabled before its first frame leaves that list and joins it again when next
    // enabled.
    const bool awaitsFirstFrame = HasHook(Hooks::FirstFrame) && !hadFirstFrame;
    if (shouldBeActive) {
        // The lists come before the hook. If OnEnabled disables the component, the nested Refresh
        // removes these entries; added afterwards, they would stay behind.
        if (HasHook(Hooks::Frame)) CallList::Frames().Add(this);
        if (HasHook(Hooks::LateFrame)) CallList::LateFrames().Add(this);
        if (awaitsFirstFrame) CallList::AddFirstFrame(this);
        CallHook(&Component::OnEnabled, "OnEnabled");
    } else {
        if (HasHook(Hooks::Frame)) CallList::Frames().Remove(this);
        if (HasHook(Hooks::LateFrame)) CallList::LateFrames().Remove(this);
        if (awaitsFirstFrame) CallList::ForgetFirstFrame(this);
        CallHook(&Component::OnDisabled, "OnDisabled");
    }
}

void Component::RunChangeHook(unsigned hook) {
    if (hook == Hooks::Switched) {
        Refresh();
        // Routines depend on the object and not on `enabled`, so they are stopped here and not in
        // Refresh.
        if (!object->IsActiveInTree()) StopRoutines();
        return;
    }
    // A hook may trigger itself, for example by sorting the children. It is then called again after it has
    // returned. Calling it recursively could exhaust the stack if there are many children.
    pendingHooks |= hook;
    // The outer call's loop picks up the pending flag. Several triggers during one run lead to
    // just one more call.
    if (runningHooks & hook) return;
    runningHooks |= hook;
    constexpr int maxCalls = 100;
    for (int calls = 0; (pendingHooks & hook) && isCreated && !isDestroying; ++calls) {
        if (calls == maxCalls) {
            Log::Error("{} ({}) keeps triggering its own hook; stopped", object->GetPath(), type->name);
            break;
        }
        // Cleared before the call, so that a trigger from inside the hook sets it again.
        pendingHooks &= ~hook;
        CallChangeHook(hook);
    }
    runningHooks &= ~hook;
}

void Component::CallChangeHook(unsigned hook) {
    // The pending flag is already cleared, so a move while inactive is dropped, not reported
    // later.
    if (hook == Hooks::Moved && isActive) CallHook(&Component::OnMoved, "OnMoved");
    if (hook == Hooks::Resized) CallHook(&Component::OnResized, "OnResized");
    if (hook == Hooks::ParentChanged) CallHook(&Component::OnParentChanged, "OnParentChanged");
    if (hook == Hooks::ChildrenChanged) CallHook(&Component::OnChildrenChanged, "OnChildrenChanged");
}

void Component::End() {
    if (IsDestroyed()) return;
    // Makes Refresh deactivate the component, and blocks new routines and change hooks from here
    // on.
    isDestroying = true;
    Refresh();
    StopRoutines();
    // A component that never was on an active object gets no OnDestroyed. Clearing the flag first
    // also keeps it to one call if a hook calls End again.
    const bool wasCreated = std::exchange(isCreated, false);
    if (wasCreated) CallHook(&Component::OnDestroyed, "OnDestroyed");
    EndLife();
}
