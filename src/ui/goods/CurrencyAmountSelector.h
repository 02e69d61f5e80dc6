#pragma once

#include "engine/core/SceneObject.h"
#include "models/economy/CurrencyAmount.h"
#include "ui/framework/IMoneyQuestion.h"

#include <cstdint>
#include <string>

class Image;
class InputField;
class Label;
class Slider;

/// Lets the player choose how much of a currency to give, convert or withdraw: with a slider, by typing, in
/// steps, or all of it. Players see display units, such as 1.5 VKX. Limits, steps and the result are in
/// stored units, and always whole numbers. The result is exactly the amount on screen.
///
///     <use id="amount" layout="views/Components/CurrencyAmountSelector"/>
///     amount->Setup(balance);
class CurrencyAmountSelector : public Component, public IMoneyQuestion {
public:
    void Setup(const CurrencyAmount& most, std::int64_t least = 0, std::int64_t stepBy = 1,
               std::int64_t start = 0);

    CurrencyAmount GetValue() const { return {currency, static_cast<double>(value)}; }
    /// Raised after every change by the player.
    Event<const CurrencyAmount&> onValueChanged;

    // Called by layouts
    void ClickMax() { ChangeTo(max); }
    void ClickIncrease() { ChangeTo(value + step); }
    void ClickDecrease() { ChangeTo(value - step); }
    void OnSliderChanged(float share);
    void OnInputChanged(const std::string& text);
    /// Replaces the text that the player has typed with the exact amount.
    void OnInputEnd() { ShowText(); }

private:
    friend Reflection;

    void ChangeTo(std::int64_t wanted);
    void ShowText();
    void ShowSlider();
    std::string ToText(std::int64_t stored) const;

    Ref<Image> iconCurrency;
    Ref<Slider> sliderAmount;
    Ref<InputField> inputAmount;
    Ref<Label> tmpMaxAmount;

    std::string currency;
    std::int64_t min = 0;
    std::int64_t max = 0;
    std::int64_t step = 1;
    std::int64_t value = 0;
};
