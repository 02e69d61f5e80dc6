/*
 * Reduces the button's states to three and passes them to OnStateChanged, once in the first frame
 * and then at each change. Without a button it does nothing by itself.
 */
#include "ui/widgets/triggers/ButtonEventTrigger.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Button.h"

REFLECT(ButtonEventTrigger, EventTrigger) {}

void ButtonEventTrigger::OnCreated() {
    button = GetComponent<Button>();
    if (button) button->onStateChanged.Set(this, &ButtonEventTrigger::OnButtonStateChanged);
}

void ButtonEventTrigger::OnFirstFrame() {
    if (!button) return;
    button->showsState = false;
    OnButtonStateChanged(button->GetState());
}

void ButtonEventTrigger::OnButtonStateChanged(Selectable::State state) {
    // OnDisabled has set the default state, which a later change of the button mustn't replace.
    if (!IsActiveAndEnabled()) return;
    const bool isPressed = state == Selectable::State::Pressed;
    const bool isInactive = state == Selectable::State::Disabled;
    OnStateChanged(isPressed ? State::Focusing : isInactive ? State::Inactive : State::Default);
}
