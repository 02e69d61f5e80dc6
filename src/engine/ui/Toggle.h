#pragma once

#include "engine/ui/Selectable.h"

class RectTransform;
class ToggleGroup;

/// A widget that is on or off. Its sprite changes by name, between "ui/toggle/off" and "ui/toggle/on". In a
/// ToggleGroup, at most one toggle is on.
class Toggle : public Selectable, public IPointerClick, public ISubmit {
public:
    bool GetValue() const { return value; }
    void SetValue(bool isOn);
    void SetValueSilently(bool isOn);

    /// The nearest group around it; null if there is none.
    ToggleGroup* GetGroup() const;

    Event<bool> onValueChanged;

    /// Visible only while the toggle is on.
    Ref<Graphic> checkmark;
    /// Slides to the right end of its parent when the toggle is turned on, and back to the left end when it
    /// is turned off.
    Ref<RectTransform> knob;

    /// Does the same as a click by the player.
    void Click();

    void OnPointerClick(const PointerEvent&) override { Click(); }
    /// Hasty clicks are harmless in a group: further clicks on the chosen toggle do nothing, unless the
    /// group's `allowsNone` is set.
    bool IgnoresHastyInput() const override { return needsRest && !GetGroup(); }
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
