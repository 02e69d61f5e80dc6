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

/// How much of a currency the player wants to give, convert or withdraw: dragged, typed, by steps, or all of
/// it. He sees what players call an amount, such as 1.5 VKX; bounds, steps and the outcome are in whole
/// stored units, and what is seen is exactly what counts.
///
///     <use id="amount" layout="views/Components/CurrencyAmountSelector"/>
///     amount->Setup(balance);
class CurrencyAmountSelector : public Component, public IMoneyQuestion {
public:
    void Setup(const CurrencyAmount& most, std::int64_t least = 0, std::int64_t stepBy = 1,
               std::int64_t start = 0);

    CurrencyAmount GetValue() const { return {currency, static_cast<double>(value)}; }
    /// After every change by the player.
    Event<const CurrencyAmount&> onValueChanged;

    // For layouts.
    void ClickMax() { ChangeTo(max); }
    void ClickIncrease() { ChangeTo(value + step); }
    void ClickDecrease() { ChangeTo(value - step); }
    void OnSliderChanged(float share);
    void OnInputChanged(const std::string& text);
    /// Leaves the exact amount in the field.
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
