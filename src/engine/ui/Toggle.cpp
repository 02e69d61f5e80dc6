/*
 * Holds an on/off value and shows it by a checkmark, a sliding knob and the ending of a sprite
 * name. Clicks and SetValue both end in Set, which stores and shows the value, turns off the
 * others in the group and reports last. Loading the fields takes a shorter way, without a tween or
 * an event. The layout tags build four looks on this one component.
 */
#include "engine/ui/Toggle.h"

#include "engine/animation/Tween.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/ToggleGroup.h"
#include "engine/ui/WidgetParts.h"

REFLECT(Toggle, Selectable) {
    FIELDS(value, onValueChanged);
    OPTIONAL(checkmark, knob);
    METHODS(SetValue, Click);
}

/// Adds a picture and a label to its right. The label comes first, so that a layout's `color` applies to it.
static Image* AddPictureAndText(SceneObject& object, const char* sprite, float width) {
    Label* label = WidgetParts::AddLabel(object, "label", "ink", 30);
    // Leaves 16 units between picture and text: the text of a checkbox, whose picture is 64 wide,
    // starts at 80.
    label->GetRectTransform()->SetOffsetMin({width + 16, 0});
    WidgetParts::ShrinkToFit(*label);
    Image* picture = WidgetParts::AddImage(object, "Picture", fmt::format("left {}x64", width),
                                           std::string(sprite) + "/off");
    object.GetComponent<Toggle>()->stateGraphic = picture;
    return picture;
}

static void AddKnob(Toggle& toggle, const Image& picture) {
    SceneObject& way = WidgetParts::Add(*picture.GetObject(), "Way", "fill");
    // In a picture 104 wide, the knob's middle runs from 28 to 76. As the knob is 48 wide, its
    // edges stay 4 units inside the picture.
    way.GetRectTransform()->SetOffsets({28, 0}, {-28, 0});
    const Image* knob = WidgetParts::AddImage(way, "Knob", "left 48x52", "ui/toggle/knob");
    knob->GetRectTransform()->SetPivot({0.5f, 0.5f});
    knob->GetRectTransform()->SetAnchoredPosition({0, -2});
    toggle.knob = knob->GetRectTransform();
    toggle.checkmark = WidgetParts::AddImage(*knob->GetObject(), "Check", "fill", "ui/toggle/check");
}

static const LayoutTag tags[] = {
    {"toggle", "TouchArea, Toggle",
     [](SceneObject& object) {
         const Image* picture = AddPictureAndText(object, "ui/toggle", 104);
         AddKnob(*object.GetComponent<Toggle>(), *picture);
     }},
    {"checkbox", "TouchArea, Toggle",
     [](SceneObject& object) { AddPictureAndText(object, "ui/checkbox", 64); }},
    {"radio", "TouchArea, Toggle", [](SceneObject& object) { AddPictureAndText(object, "ui/radio", 64); }},
    {"tab", "Image, Toggle",
     [](SceneObject& object) {
         // A tab has its picture on the object itself, so its label lies on top instead of to the
         // right.
         object.GetComponent<Image>()->SetSprite(SpriteCatalogue::Get("ui/tab/off"));
         Label* label = WidgetParts::AddLabel(object, "label", "ink", 34);
         label->GetRectTransform()->SetOffsets({12, 0}, {-12, 0});
         label->Set<&TextStyle::align>(TextAlign::Center);
         WidgetParts::ShrinkToFit(*label);
     }},
};

void Toggle::SetValue(bool isOn) {
    Set(isOn, true);
}
void Toggle::SetValueSilently(bool isOn) {
    Set(isOn, false);
}

void Toggle::Set(bool isOn, bool notifies) {
    if (value == isOn) return;
    // Stored before the others are turned off, so that their listeners already find this toggle
    // on. Turning one off looks up no group, so the calls don't go back and forth.
    value = isOn;
    ShowValue();
    const ToggleGroup* group = isOn ? GetGroup() : nullptr;
    if (group) {
        for (Toggle* other : group->GetToggles()) {
            // Listeners run inside this loop and may destroy toggles that are still in the list.
            if (other != this && !other->IsDestroyed()) other->Set(false, notifies);
        }
    }
    // Listeners of the other toggles may have changed it back.
    if (notifies && value == isOn) onValueChanged(isOn);
}

void Toggle::ShowValue() {
    if (checkmark) checkmark->SetEnabled(value);
    if (knob && IsActiveAndEnabled()) {
        Tween::StopAll(this);
        // Starts at the knob's present place, so a toggle that is switched back halfway doesn't
        // make it jump. An inactive toggle gets its final state directly.
        Tween::Value(this, knob->GetAnchorMin().x, value ? 1.0f : 0.0f, 0.12f, &Toggle::PlaceKnob).Unscaled();
    } else {
        PlaceKnob(value ? 1 : 0);
    }
    Refresh();
}

void Toggle::PlaceKnob(float share) {
    if (knob) knob->SetAnchors({share, 0.5f}, {share, 0.5f});
}

ToggleGroup* Toggle::GetGroup() const {
    return GetComponentInParents<ToggleGroup>();
}

void Toggle::Click() {
    if (!IsUsable()) return;
    const ToggleGroup* group = GetGroup();
    // Binds only the player's clicks: SetValue(false) can still turn off the last toggle of a
    // group.
    if (value && group && !group->allowsNone) return;
    SetValue(!value);
}

void Toggle::OnFieldsSet() {
    if (checkmark) checkmark->SetEnabled(value);
    PlaceKnob(value ? 1 : 0);
}

std::string Toggle::GetSpriteName(const std::string& own) const {
    const std::size_t slash = own.rfind('/');
    const std::size_t start = slash == own.npos ? 0 : slash + 1;
    const std::string_view last = std::string_view(own).substr(start);
    if (last != "on" && last != "off") return Selectable::GetSpriteName(own);
    // Replaces just the part after the last slash: "ui/toggle/off" becomes "ui/toggle/on" while
    // the toggle is on. Names with other endings are left to Selectable.
    return own.substr(0, start) + (value ? "on" : "off");
}
