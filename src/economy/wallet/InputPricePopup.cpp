/*
 * Asks for a price in WETH and hands it to the caller's callback on confirmation. ReadPrice checks
 * the text for both the live note and the final answer, with 0 for anything invalid.
 */
#include "economy/wallet/InputPricePopup.h"

#include "app/chain/ChainContracts.h"
#include "engine/core/Reflect.h"
#include "engine/data/NumberText.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "localization/texts/WalletTexts.h"

#include <cmath>
#include <utility>

REFLECT(InputPricePopup, BaseUIView) {
    FIELDS(inputAmount, noteText, confirm);
    METHODS(OnInputWethPriceChanged, OnConfirm);
}

void InputPricePopup::OnBeforeShow(const InputPriceData& data) {
    viewData = data;
    inputAmount->SetTextSilently("0.5");
    // Needed because the silent change above doesn't report the new text.
    OnInputWethPriceChanged();
}

double InputPricePopup::ReadPrice() const {
    const double price = NumberText::Parse<double>(inputAmount->GetText()).value_or(0);
    return std::isfinite(price) && price > 0 ? price : 0;
}

void InputPricePopup::OnInputWethPriceChanged() {
    constexpr double sellersShare = 0.9575;
    const double price = ReadPrice();
    // For the initial 0.5, the seller gets 0.5 * 0.9575 = 0.47875.
    const std::string proceeds = ChainContracts::FormatAmount(price * sellersShare);
    noteText->SetText(price > 0 ? LocText::Wallet::PriceNote({proceeds}) : "");
    confirm->SetInteractable(price > 0);
}

void InputPricePopup::OnConfirm() {
    const double price = ReadPrice();
    // Taken out of `viewData` first, so that a second tap can't deliver the price twice.
    const Callback<double> onSelect = std::exchange(viewData.onSelect, {});
    Hide();
    if (price > 0) onSelect(price);
}
