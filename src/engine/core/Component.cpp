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
    if (!object || !object->IsActiveInTree() || IsDestroyed()) {
        Log::Warning("{} starts no routine: it is switched off", object ? object->GetPath() : type->name);
        return {};
    }
    return Routines::Start(this, std::move(routine));
}

void Component::StopRoutines() {
    Routines::StopAll(this);
}

void Component::Call(void (Component::*hook)(), const char* name) {
    try {
        (this->*hook)();
    } catch (...) {
        Log::Exception(fmt::format("{} ({}) failed in {}", object->GetPath(), type->name, name));
    }
}

void Component::Refresh() {
    if (IsDestroyed()) return;
    const bool isObjectActive = object && object->IsActiveInTree();
    if (isObjectActive && !isCreated) {
        isCreated = true;
        Call(&Component::OnCreated, "OnCreated");
        // The hook may have changed any switch, or ended the component.
        return Refresh();
    }
    const bool wanted = isObjectActive && enabled;
    if (wanted == isActive) return;
    isActive = wanted;
    if (wanted) {
        if (Has(Hooks::Frame)) CallList::Frames().Add(this);
        if (Has(Hooks::LateFrame)) CallList::LateFrames().Add(this);
        if (!hadFirstFrame) CallList::AddFirstFrame(this);
        Call(&Component::OnEnabled, "OnEnabled");
    } else {
        if (Has(Hooks::Frame)) CallList::Frames().Remove(this);
        if (Has(Hooks::LateFrame)) CallList::LateFrames().Remove(this);
        if (!hadFirstFrame) CallList::ForgetFirstFrame(this);
        Call(&Component::OnDisabled, "OnDisabled");
    }
}

void Component::End() {
    if (IsDestroyed()) return;
    enabled = false;
    Refresh();
    StopRoutines();
    if (isCreated) Call(&Component::OnDestroyed, "OnDestroyed");
    EndLife();
}
