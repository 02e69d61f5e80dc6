/*
 * Passes the calls of screens on to their widgets after a null check, so a screen can leave out a
 * widget without testing for it at each call. The templates in the header build on these
 * functions: DisableComponent passes a missing component to SetEnabled, and SetText for a number
 * goes through FormatShortNumber. Of the overloads that format, the one for doubles hands values
 * without visible decimals to the signed one, which looks them up in the shared table
 * numberAbbreviations. Rows added to that table therefore affect later calls at once.
 */
#include "app/util/CommonExtensions.h"

#include "engine/data/NumberText.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"

#include <cmath>

namespace CommonExtensions {

void SetActive(SceneObject* object, bool isActive) {
    if (object) object->SetActive(isActive);
}
// Switches the whole object that the component is on, along with its other components. SetEnabled
// switches just the component.
void SetActive(const Component* component, bool isActive) {
    if (component) component->GetObject()->SetActive(isActive);
}
bool IsActive(const SceneObject* object) {
    return object && object->IsActive();
}
bool IsActive(const Component* component) {
    return component && component->GetObject()->IsActive();
}
void SetEnabled(Component* component, bool isEnabled) {
    if (component) component->SetEnabled(isEnabled);
}
void SetInteractable(Selectable* widget, bool isInteractable) {
    if (widget) widget->SetInteractable(isInteractable);
}

void SetSprite(Image* image, const std::shared_ptr<const Sprite>& sprite) {
    if (image) image->SetSprite(sprite);
}
void SetFillAmount(Image* image, float amount) {
    if (image) image->SetFillAmount(amount);
}
void SetTexture(RawImage* image, const std::shared_ptr<Texture>& texture) {
    if (image) image->SetTexture(texture);
}
void SetColor(Graphic* graphic, const Color& color) {
    if (graphic) graphic->SetColor(color);
}

void SetSliderValue(Slider* slider, float value) {
    if (slider) slider->SetValue(value);
}
void SetDropdownValue(Dropdown* dropdown, int index) {
    if (dropdown) dropdown->SetValue(index);
}
void SetToggle(Toggle* toggle, bool isOn, bool notifies) {
    if (!toggle) return;
    if (notifies) {
        toggle->SetValue(isOn);
    } else {
        // Callers that merely show a stored state pass false for `notifies` to get here.
        toggle->SetValueSilently(isOn);
    }
}

void SetText(Label* label, const std::string& text) {
    if (label) label->SetText(text);
}
void SetText(InputField* field, const std::string& text) {
    if (field) field->SetText(text);
}
void SetRichText(Label* label, bool isRich) {
    if (label) label->Set<&TextStyle::markup>(isRich);
}

void SetOnClick(Button* button, Callback<> listener) {
    if (button) button->onClick.Set(std::move(listener));
}
void RemoveOnClick(Button* button, const Callback<>& listener) {
    if (button) button->onClick.Remove(listener);
}
void ClearOnClick(Button* button) {
    if (button) button->onClick.Clear();
}
void SetOnValueChanged(Dropdown* dropdown, Callback<int> listener) {
    if (dropdown) dropdown->onValueChanged.Set(std::move(listener));
}
void SetOnValueChanged(InputField* field, Callback<std::string> listener) {
    if (field) field->onValueChanged.Set(std::move(listener));
}
void SetOnValueChanged(Toggle* toggle, Callback<bool> listener) {
    if (toggle) toggle->onValueChanged.Set(std::move(listener));
}

Rect GetRect(const Component* component) {
    // A null component and one without a RectTransform both end in the error below, where "none"
    // stands for the null one.
    const RectTransform* transform = component ? component->GetRectTransform() : nullptr;
    if (transform) return transform->GetRect();
    Log::Error("GetRect: {} has no rectangle", component ? component->GetObject()->GetPath() : "none");
    return {};
}
void SetAnchoredX(RectTransform* transform, float x) {
    // The y coordinate is read back and set again, so that just x changes.
    if (transform) transform->SetAnchoredPosition({x, transform->GetAnchoredPosition().y});
}
void SetAnchoredPosition(RectTransform* transform, float x, float y) {
    if (transform) transform->SetAnchoredPosition({x, y});
}

std::string FormatShortNumber(std::int64_t number) {
    // The first row whose `max` is reached wins, so a row with a larger `max` has to come before
    // the smaller ones. The division drops the remainder: with a `max` of 10,000,000, a `devide`
    // of 1,000,000 and the alias "M", 12,999,999 becomes "12M". A `devide` of 0 shows 0 with the
    // alias instead of dividing by zero.
    for (const auto& [max, devide, alias] : numberAbbreviations.formats) {
        if (number >= max) return NumberText::Group(devide > 0 ? number / devide : 0) + alias;
    }
    return NumberText::Group(number);
}
std::string FormatShortNumber(std::uint64_t number) {
    return NumberText::Group(number);
}
std::string FormatShortNumber(double number) {
    const double whole = std::trunc(number);
    // 2.5 is 0.5 away from 2 and becomes "2.50", while 3.004 is just 0.004 away from 3 and goes on
    // as a whole number. The difference is negative for numbers below zero, hence std::abs.
    if (std::abs(number - whole) >= 0.01) return NumberText::Group(number, 2);
    return FormatShortNumber(NumberText::Round(whole));
}

} // namespace CommonExtensions
