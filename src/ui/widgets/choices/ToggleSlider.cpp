/*
 * Compares the toggle with lastValue in each frame, and on a difference updates the images and
 * informs the listener.
 */
#include "ui/widgets/choices/ToggleSlider.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"

REFLECT(ToggleSlider, Component) {
    OPTIONAL(highlights);
}

bool ToggleSlider::IsOn() const {
    return Inside<Toggle>(*this).GetValue();
}
void ToggleSlider::SetOn(bool value) {
    Inside<Toggle>(*this).SetValue(value);
}

void ToggleSlider::OnCreated() {
    SyncValue();
}

void ToggleSlider::SyncValue() {
    lastValue = IsOn();
    for (const auto& image : highlights) CommonExtensions::SetEnabled(image, lastValue);
}

void ToggleSlider::OnFrame() {
    if (lastValue == IsOn()) return;
    // Stores the new value before the callback, so that a SetOn inside it is noticed as a further
    // change in the next frame.
    SyncValue();
    onValueChanged(lastValue);
}
