#pragma once

#include "engine/ui/Selectable.h"

class RectTransform;
class ToggleGroup;

/// A widget that is on or off. Its sprite follows by name, from "ui/toggle/off" to "ui/toggle/on". See
/// ToggleGroup for several of which one is on.
class Toggle : public Selectable, public IPointerClick, public ISubmit {
public:
    bool GetValue() const { return value; }
    void SetValue(bool isOn);
    void SetValueSilently(bool isOn);

    /// The group it belongs to: the nearest around it.
    ToggleGroup* GetGroup() const;

    Event<bool> onValueChanged;

    /// Seen only while it is on.
    Ref<Graphic> checkmark;
    /// Slides from the left end of its parent to the right one while it is on.
    Ref<RectTransform> knob;

    /// The same as a click of the player.
    void Click();

    void OnPointerClick(const PointerEvent&) override { Click(); }
    /// Who chooses one of a group chooses it only once.
    bool NeedsRest() const override { return needsRest && !GetGroup(); }
    void OnSubmit() override { Click(); }

protected:
    void OnFieldsSet() override;
    std::string GetSpriteName(const std::string& own) const override;

private:
    friend Reflection;
    void Set(bool isOn, bool notifies);
    void ShowValue();
    void PlaceKnob(float share);

    bool value = false;
};
