#include "ui/goods/CurrencyAmountSelector.h"

#include "app/util/CommonExtensions.h"
#include "content/sprites/SpriteTagMap.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/data/NumberText.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"

#include <algorithm>

REFLECT(CurrencyAmountSelector, Component) {
    FIELDS(sliderAmount, inputAmount, onValueChanged);
    OPTIONAL(iconCurrency, tmpMaxAmount);
    METHODS(ClickMax, ClickIncrease, ClickDecrease, OnSliderChanged, OnInputChanged, OnInputEnd);
}

void CurrencyAmountSelector::Setup(const CurrencyAmount& most, std::int64_t least, std::int64_t stepBy,
                                   std::int64_t start) {
    currency = most.id;
    min = least;
    // Only whole units can be given.
    max = std::max(least, static_cast<std::int64_t>(most.amount));
    step = stepBy;
    value = std::clamp(start, min, max);
    CommonExtensions::SetSprite(iconCurrency, UIHelper::Assets().currencyIcons->Find(currency));
    const CurrencyAmount largest{currency, static_cast<double>(max)};
    CommonExtensions::SetText(tmpMaxAmount, "/ " + largest.ToText());
    ShowText();
    ShowSlider();
}

void CurrencyAmountSelector::ChangeTo(std::int64_t wanted) {
    value = std::clamp(wanted, min, max);
    ShowText();
    ShowSlider();
    onValueChanged(GetValue());
}

/// The slider goes from 0 to 1, since a float couldn't represent every unit of a large balance.
void CurrencyAmountSelector::OnSliderChanged(float share) {
    const double amount = static_cast<double>(share) * static_cast<double>(max - min);
    const auto steps = NumberText::Round(amount / static_cast<double>(step));
    // The maximum needn't be a whole number of steps away, so the right end selects it directly.
    value = share >= 1 ? max : std::min(max, min + steps * step);
    ShowText();
    onValueChanged(GetValue());
}

void CurrencyAmountSelector::OnInputChanged(const std::string& text) {
    const std::string digits = Letters::Replace(text, ",", "");
    if (digits.empty()) return;
    const auto typed = NumberText::Parse<double>(digits);
    if (!typed) return ShowText(); // restores the last amount
    const std::int64_t wanted = NumberText::Round(CurrencyAmount{currency, *typed}.ToStoredAmount().amount);
    if (wanted > max) return ChangeTo(max);
    // If the amount is too small, the text stays, since the player may continue: the "2" may become "25".
    value = std::max(wanted, min);
    ShowSlider();
    onValueChanged(GetValue());
}

void CurrencyAmountSelector::ShowText() {
    inputAmount->SetTextSilently(ToText(value));
}

void CurrencyAmountSelector::ShowSlider() {
    const auto range = static_cast<double>(std::max<std::int64_t>(max - min, 1));
    sliderAmount->SetValueSilently(static_cast<float>(static_cast<double>(value - min) / range));
}

/// All digits, but no thousands separators, so that the player can continue typing.
std::string CurrencyAmountSelector::ToText(std::int64_t stored) const {
    const CurrencyAmount amount{currency, static_cast<double>(stored)};
    return NumberText::Plain(amount.ToDisplay().amount);
}
