#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

#include <map>
#include <string>
#include <vector>

class Label;
class RectTransform;
class Slider;

/// Shows the slider on its object as a row of labelled steps, and highlights the selected one. See
/// assets/views/Components/StepSlider.xml for the child objects that it needs.
class StepSlider : public Component {
public:
    int GetValue() const;
    void SetValue(int value);
    int GetMinValue() const;
    void SetMinValue(int value);
    int GetMaxValue() const;
    void SetMaxValue(int value);
    bool IsInteractable() const;
    void SetInteractable(bool value);

    /// Texts that replace the numbers of some steps. Set them before the first frame, or call Reset.
    std::map<int, std::string> overrideNames;

    /// Rebuilds all steps in the next frame.
    void Reset() {
        lastMaxValue = -1;
        lastValue = -1;
    }

    Event<int> onValueChanged;

    Color colorNormal;
    Color colorSelected;
    /// The handle's width at the first and the last step, and at those in between.
    int customLeafWidth = 100;
    int customMiddleWidth = 60;

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    friend Reflection;

    Slider& GetSlider() const;
    void OnSliderValueChanged(float value);
    void RebuildPoints();
    void ShowValue();
    void MoveHandleTo(const Ref<Label>& label, bool glides);

    std::vector<Ref<Label>> points;
    Ref<RectTransform> bgHolder;
    Ref<RectTransform> handleHolder;
    int lastMaxValue = -1;
    int lastValue = -1;
};
