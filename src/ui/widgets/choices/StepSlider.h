#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

#include <map>
#include <string>
#include <vector>

class Label;
class RectTransform;
class Slider;

/// Makes the slider on its object a row of steps with a text each, the chosen one highlighted. See
/// assets/views/Components/StepSlider.xml for the parts that it looks for.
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

    /// Texts instead of numbers, by step. To be filled before the first frame, or before Reset.
    std::map<int, std::string> overrideNames;

    /// Makes everything anew with the next frame.
    void Reset() {
        lastMaxValue = -1;
        lastValue = -1;
    }

    Event<int> onValueChanged;

    Color colorNormal;
    Color colorSelected;
    /// Widths of the handle behind the texts, at both ends and between.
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
