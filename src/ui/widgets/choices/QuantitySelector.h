#pragma once

#include "engine/core/Component.h"

class Button;
class InputField;
class Label;

/// Lets the player choose a quantity within a range, with buttons or by typing it:
///
///     <use id="amount" layout="views/Components/QuantitySelector"/>
///     amount->Setup(1, 1, owned, 1, false);
class QuantitySelector : public Component {
public:
    /// `correct` is the quantity that the reset button restores. If `min` is greater than `max`, the range
    /// becomes 0 to 1, and the display isn't updated.
    void Setup(int quantity, int min, int max, int correct, bool notify);

    int GetQuantity() const { return quantity; }
    int GetMaxQuantity() const { return maxQuantity; }
    int GetCorrectQuantity() const { return correctQuantity; }
    int GetMinQuantity() const { return minQuantity; }
    /// Accepts any number, even outside the range.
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
