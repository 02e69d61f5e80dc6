/*
 * Passes the player's slider movements on as whole percentages, and keeps the number and the image
 * in step with the slider. The flag isSkipSyncInput starts as true, and SyncValue is what clears
 * it.
 */
#include "ui/widgets/choices/SoundSlider.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"

REFLECT(SoundSlider, Component) {
    FIELDS(slider);
    OPTIONAL(valueText, onImage);
}

void SoundSlider::OnEnabled() {
    slider->onValueChanged.Set(this, &SoundSlider::OnSliderValueChanged);
}
void SoundSlider::OnDisabled() {
    // The slider may already be gone, for instance while the whole view is destroyed.
    if (slider) slider->onValueChanged.Remove(this, &SoundSlider::OnSliderValueChanged);
}

void SoundSlider::SyncValue(int value) {
    isSkipSyncInput = true;
    // If this triggers OnSliderValueChanged, the flag makes it return at once, so the display is
    // refreshed separately. A value of 130 becomes 100.
    slider->SetValue(static_cast<float>(std::clamp(value, 0, 100)));
    RefreshDisplay();
    isSkipSyncInput = false;
}

void SoundSlider::OnSliderValueChanged() {
    if (isSkipSyncInput) return;
    RefreshDisplay();
    onValueChanged(GetPercent());
}

/// Rounds halves to the even number: 42.5 to 42, and 43.5 to 44.
int SoundSlider::GetPercent() const {
    return static_cast<int>(std::nearbyint(slider->GetValue()));
}

void SoundSlider::RefreshDisplay() {
    CommonExtensions::SetEnabled(onImage, slider->GetValue() > 0);
    CommonExtensions::SetText(valueText, fmt::format("{} %", GetPercent()));
}
