/*
 * Draws a slider's steps as a row of labels and moves a handle to the label of the current value.
 * The slider itself holds the value and the range, and the getters and setters pass through to it.
 * OnFrame compares it with lastMaxValue and lastValue and updates the display on a difference, so
 * changes by code and by the player take the same path. OnSliderValueChanged only informs the
 * listeners.
 */
#include "ui/widgets/choices/StepSlider.h"

#include "engine/animation/Tween.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "ui/framework/UIHelper.h"

REFLECT(StepSlider, Component) {
    FIELDS(colorNormal, colorSelected, customLeafWidth, customMiddleWidth, onValueChanged);
    METHODS(Reset);
}

/// How far the handle extends beyond its text on each side.
static constexpr float margin = 10;

Slider& StepSlider::GetSlider() const {
    return Inside<Slider>(*this);
}
int StepSlider::GetValue() const {
    // Drops any fraction: 2.9 counts as 2.
    return static_cast<int>(GetSlider().GetValue());
}
void StepSlider::SetValue(int value) {
    GetSlider().SetValue(static_cast<float>(value));
}
int StepSlider::GetMinValue() const {
    return static_cast<int>(GetSlider().GetMin());
}
void StepSlider::SetMinValue(int value) {
    GetSlider().SetMin(static_cast<float>(value));
}
int StepSlider::GetMaxValue() const {
    return static_cast<int>(GetSlider().GetMax());
}
void StepSlider::SetMaxValue(int value) {
    GetSlider().SetMax(static_cast<float>(value));
}
bool StepSlider::IsInteractable() const {
    return GetSlider().IsInteractable();
}
void StepSlider::SetInteractable(bool value) {
    GetSlider().SetInteractable(value);
}

void StepSlider::OnCreated() {
    GetSlider().onValueChanged.Set(this, &StepSlider::OnSliderValueChanged);
    // This label becomes the first step. Without it, points stays empty and OnFrame never builds
    // any steps.
    if (auto* point = UIHelper::SafeFindComponent<Label>(GetObject(), "Dim/Point")) points = {point};
    bgHolder = UIHelper::SafeFindRectTransform(GetObject(), "Background");
    handleHolder = UIHelper::SafeFindRectTransform(GetObject(), "Handle Slide Area/Handle/Bg");
    // The background also covers the outer halves of the first and the last text.
    const float beyond = static_cast<float>(customLeafWidth) * 0.55f;
    // The default width of 100 gives 55 on each side.
    if (bgHolder) bgHolder->SetOffsets({-beyond, 0}, {beyond, 0});
}

void StepSlider::OnSliderValueChanged(float value) {
    onValueChanged(static_cast<int>(value));
}

void StepSlider::OnFrame() {
    // Only a new maximum is noticed here; after a change of the minimum or of overrideNames alone,
    // Reset is needed. Rebuilding comes first because ShowValue needs the labels' places and
    // sizes.
    if (!points.empty() && lastMaxValue != GetMaxValue()) RebuildPoints();
    if (lastValue != GetValue()) ShowValue();
}

void StepSlider::RebuildPoints() {
    lastMaxValue = GetMaxValue();
    // Both ends count: 1 to 5 gives 5 labels.
    const int count = lastMaxValue - GetMinValue() + 1;
    UIHelper::ResizeListEntries(points, count);
    const Slider& slider = GetSlider();
    if (slider.GetMax() == 0) return;
    // At least 1, so that a single step doesn't divide by zero. For 1 to 5 the range is 4, and the
    // label with i = 2 lands at 2 / 4 = 0.5, the middle.
    const float range = std::max(slider.GetMax() - slider.GetMin(), 1.0f);
    for (int i = 0; i < count; ++i) {
        Label& label = *points[static_cast<std::size_t>(i)];
        RectTransform& rect = *label.GetRectTransform();
        // The steps are spread over the slider's width, halfway up.
        const Vec2 anchor = {static_cast<float>(i) / range, 0.5f};
        rect.SetAnchors(anchor, anchor);
        rect.SetAnchoredPosition({});
        const bool isAtEnd = i == 0 || i == count - 1;
        const int handleWidth = isAtEnd ? customLeafWidth : customMiddleWidth;
        // MoveHandleTo adds the margins again: a handle width of 100 gives a label of 80, and then
        // a handle of 100.
        rect.SetSize(0, static_cast<float>(handleWidth) - 2 * margin);
        label.SetShade(points.front()->GetShade()); // copies start without it
        const int step = GetMinValue() + i;
        const auto name = overrideNames.find(step);
        label.SetText(name == overrideNames.end() ? std::to_string(step) : name->second);
    }
}

void StepSlider::ShowValue() {
    const bool glides = lastValue != -1; // at first, and after a reset, the handle jumps
    lastValue = GetValue();
    // A value below the minimum wraps to a huge number, so no label is highlighted and the size
    // check below keeps the handle where it is.
    const auto chosen = static_cast<std::size_t>(lastValue - GetMinValue());
    for (std::size_t i = 0; i < points.size(); ++i)
        points[i]->SetColor(i == chosen ? colorSelected : colorNormal);
    if (handleHolder && chosen < points.size()) MoveHandleTo(points[chosen], glides);
}

void StepSlider::MoveHandleTo(const Ref<Label>& label, bool glides) {
    const RectTransform& rect = *label->GetRectTransform();
    // An earlier glide would otherwise go on moving the handle towards its old label.
    Tween::StopAll(this);
    handleHolder->SetSize(0, rect.GetSize().x + 2 * margin);
    if (!glides) {
        handleHolder->SetPosition(rect.GetPosition());
        return;
    }
    // Relative to the label, since the slider itself may move meanwhile.
    const Vec2 distance = handleHolder->GetPosition() - rect.GetPosition();
    // The remaining distance shrinks to zero, which ends exactly on the label. Either object may
    // be destroyed during the glide, hence the check.
    const auto moveHandle = [handle = handleHolder, label](Vec2 remaining) {
        if (handle && label) handle->SetPosition(label->GetTransform()->GetPosition() + remaining);
    };
    Tween::Value(this, distance, Vec2(), 0.12f, moveHandle).Unscaled();
}
