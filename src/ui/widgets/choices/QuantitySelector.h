#pragma once

#include "engine/core/Component.h"

class Button;
class InputField;
class Label;

/// A number of things between a least and a greatest, by buttons or typed:
///
///     <use id="amount" layout="views/Components/QuantitySelector"/>
///     amount->Setup(1, 1, owned, 1, false);
class QuantitySelector : public Component {
public:
    /// `correct` is what the reset button brings back. A range the wrong way round is taken for 0 to 1, and
    /// nothing of it is shown.
    void Setup(int quantity, int min, int max, int correct, bool notify);

    int GetQuantity() const { return quantity; }
    int GetMaxQuantity() const { return maxQuantity; }
    int GetCorrectQuantity() const { return correctQuantity; }
    int GetMinQuantity() const { return minQuantity; }
    /// Any number, also outside of the range.
    void SetCurrentQuantity(int value);

    void OnClickIncrease();
    void OnClickDecrease();
    void OnClickMax() { SetCurrentQuantity(maxQuantity); }
    void OnClickCorrect();

    Event<int> onChange;

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    void Refresh();
    void OnInputChanged(const std::string& text);
    void OnInputEndEdit(const std::string& text);
    bool CanGrowIntoRange(int typed) const;
    void CorrectInput(int bound);

    Ref<Button> buttonInc;
    Ref<Button> buttonDec;
    Ref<Button> buttonMax;
    Ref<Button> buttonCorrect;
    Ref<Label> tmpQuantity;
    Ref<InputField> inputQuantity;
    int quantity = 0;
    int maxQuantity = 0;
    int correctQuantity = 0;
    int minQuantity = 0;
};
