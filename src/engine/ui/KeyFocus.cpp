#include "engine/ui/KeyFocus.h"

#include "engine/ui/EventSystem.h"
#include "engine/ui/InputState.h"

SceneObject* KeyFocus::GetSelected() {
    if (selected && !selected->IsActiveInTree()) selected = nullptr;
    return selected;
}

void KeyFocus::Select(SceneObject* object) {
    SceneObject* before = GetSelected();
    if (before == object) return;
    selected = object;
    if (before) EventSystem::CallHandlers<ISelect>(*before, [](ISelect& handler) { handler.OnDeselect(); });
    // The OnDeselect handlers may have selected something else.
    if (object && selected == object)
        EventSystem::CallHandlers<ISelect>(*object, [](ISelect& handler) { handler.OnSelect(); });
}

void KeyFocus::PushBackHandler(Callback<> action) {
    RemoveBackHandler(action);
    backHandlers.push_back(std::move(action));
}

void KeyFocus::RemoveBackHandler(const Callback<>& action) {
    std::erase(backHandlers, action);
}

/// Calls the last handler for "back", or raises EventSystem::onBack if there is none. Returns whether one of
/// them has used the key.
bool KeyFocus::HandleBack() {
    std::erase_if(backHandlers, [](const Callback<>& handler) { return !handler; });
    if (!backHandlers.empty()) {
        const Callback<> last = backHandlers.back(); // a copy, since the call may change the list
        last();
        return true;
    }
    bool isUsed = false;
    EventSystem::onBack(isUsed);
    return isUsed;
}

/// Whether the object ignores hasty clicks. Then it ignores hasty keys too.
static bool IgnoresHastyInput(SceneObject& object) {
    bool ignoresIt = false;
    EventSystem::CallHandlers<IPointerClick>(object, [&](const IPointerClick& handler) {
        if (handler.IgnoresHastyInput()) ignoresIt = true;
    });
    return ignoresIt;
}

void KeyFocus::Handle(const InputEvent& event, bool isHasty) {
    bool isUsed = false;
    if (SceneObject* object = GetSelected()) {
        EventSystem::CallHandlers<IKeyInput>(
            *object, [&](IKeyInput& handler) { isUsed = handler.OnKeyInput(event) || isUsed; });
    }
    if (event.type != InputEvent::Type::KeyDown || event.repeated) return;
    if (event.key == Key::Escape || event.key == Key::Back) {
        if (isUsed || HandleBack()) InputState::Hide(event.key); // nothing else may react to it
    } else if (event.key == Key::Return && !isUsed && GetSelected()) {
        SceneObject& object = *GetSelected();
        if (isHasty && IgnoresHastyInput(object)) {
            isUsed = true; // the key is ignored, and nothing else may react to it
        } else {
            isUsed = EventSystem::CallHandlers<ISubmit>(object, [](ISubmit& handler) { handler.OnSubmit(); });
        }
    }
    if (isUsed) InputState::MarkUsed(event.key);
}
