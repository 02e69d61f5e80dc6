#include "ui/widgets/triggers/ButtonEventTrigger.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Button.h"

REFLECT(ButtonEventTrigger, EventTrigger) {}

void ButtonEventTrigger::OnCreated() {
    button = GetComponent<Button>();
    if (button) button->onStateChanged.Set(this, &ButtonEventTrigger::Follow);
}

void ButtonEventTrigger::OnFirstFrame() {
    if (!button) return;
    button->showsState = false;
    Follow(button->GetState());
}

void ButtonEventTrigger::Follow(Selectable::State state) {
    if (!IsActiveAndEnabled()) return;
    const bool isPressed = state == Selectable::State::Pressed;
    const bool isInactive = state == Selectable::State::Disabled;
    OnStateChanged(isPressed ? State::Focusing : isInactive ? State::Inactive : State::Default);
}
