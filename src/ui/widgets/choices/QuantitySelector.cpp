#include "ui/widgets/choices/QuantitySelector.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/InputView.h"
#include "engine/ui/Label.h"
#include "ui/widgets/motion/Hop.h"

#include <charconv>

REFLECT(QuantitySelector, Component) {
    OPTIONAL(buttonInc, buttonDec, buttonMax, buttonCorrect, tmpQuantity, inputQuantity);
    FIELDS(quantity, maxQuantity, correctQuantity, minQuantity, onChange);
    METHODS(OnClickIncrease, OnClickDecrease, OnClickMax, OnClickCorrect);
}

static std::optional<int> ParseNumber(const std::string& text) {
    int number = 0;
    const char* end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, number);
    if (error != std::errc() || stop != end) return std::nullopt;
    return number;
}

void QuantitySelector::Setup(int wanted, int min, int max, int correct, bool notify) {
    correctQuantity = correct;
    if (min > max) { // no valid range, so nothing is shown or reported
        minQuantity = 0;
        maxQuantity = 1;
        quantity = 1;
        return;
    }
    minQuantity = min;
    maxQuantity = max;
    quantity = std::clamp(wanted, min, max);
    Refresh();
    if (notify) onChange(quantity);
}

void QuantitySelector::SetCurrentQuantity(int value) {
    if (quantity != value) Hop(tmpQuantity);
    quantity = value;
    Refresh();
    onChange(quantity);
}

void QuantitySelector::OnClickIncrease() {
    if (quantity < maxQuantity) SetCurrentQuantity(quantity + 1);
}
void QuantitySelector::OnClickDecrease() {
    if (quantity > minQuantity) SetCurrentQuantity(quantity - 1);
}
void QuantitySelector::OnClickCorrect() {
    SetCurrentQuantity(std::max(minQuantity, std::min(correctQuantity, maxQuantity)));
}

void QuantitySelector::Refresh() {
    using namespace CommonExtensions;
    SetText(tmpQuantity, quantity);
    // No thousands separators, so that the player can continue typing.
    const std::string digits = std::to_string(quantity);
    if (inputQuantity && inputQuantity->GetText() != digits) inputQuantity->SetTextSilently(digits);
    SetInteractable(buttonMax, quantity < maxQuantity);
    SetInteractable(buttonInc, quantity < maxQuantity);
    SetInteractable(buttonCorrect, quantity != correctQuantity);
    SetInteractable(buttonDec, minQuantity < quantity);
}

void QuantitySelector::OnFirstFrame() {
    if (!inputQuantity) return;
    inputQuantity->view->label->Set<&TextStyle::align>(TextAlign::Center);
    inputQuantity->onValueChanged.Clear();
    inputQuantity->onValueChanged.Add(this, &QuantitySelector::OnInputChanged);
    inputQuantity->onEndEdit.Clear();
    inputQuantity->onEndEdit.Add(this, &QuantitySelector::OnInputEndEdit);
}

void QuantitySelector::OnInputChanged(const std::string& text) {
    if (text.empty()) return;
    const auto typed = ParseNumber(text);
    if (!typed) {
        inputQuantity->SetText(std::to_string(quantity));
    } else if (*typed > maxQuantity) {
        CorrectInput(maxQuantity);
    } else if (*typed >= minQuantity) {
        SetCurrentQuantity(*typed);
    } else if (!CanGrowIntoRange(*typed)) {
        CorrectInput(minQuantity);
    }
}

void QuantitySelector::OnInputEndEdit(const std::string& text) {
    const auto typed = ParseNumber(text);
    if (!typed || *typed < minQuantity) CorrectInput(minQuantity);
}

/// Whether more digits can bring the number into the range. If that is 10 to 50, a "2" can become "25".
bool QuantitySelector::CanGrowIntoRange(int typed) const {
    // With one more digit, 2 becomes a number from 20 to 29; with two more, one from 200 to 299.
    std::int64_t smallest = typed;
    std::int64_t largest = typed;
    while (smallest > 0 && smallest <= maxQuantity) {
        if (largest >= minQuantity) return true;
        smallest *= 10;
        largest = largest * 10 + 9;
    }
    return false;
}

/// Replaces an invalid number with the nearest bound. If that has four digits or more, the last quantity is
/// restored instead: a mistyped digit shouldn't turn into thousands.
void QuantitySelector::CorrectInput(int bound) {
    const bool isLarge = std::abs(bound) >= 1000;
    inputQuantity->SetText(std::to_string(isLarge ? quantity : bound));
}
