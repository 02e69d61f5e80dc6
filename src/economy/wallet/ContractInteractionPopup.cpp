/*
 * Fills the popup from a withdrawal; the confirm button only shows a toast and sends nothing.
 */
#include "economy/wallet/ContractInteractionPopup.h"

#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "ui/framework/ToastHelper.h"

REFLECT(ContractInteractionPopup, BaseUIView) {
    FIELDS(textFrom, textTo, textNetwork, textGasVNT, textGasUSD);
    METHODS(OnClickConfirm);
}

void ContractInteractionPopup::OnBeforeShow(const WithdrawData& withdrawal) {
    // Keeps its own copy, since the caller's object may not live as long as the popup.
    data = withdrawal;
    // The sender and the fee are placeholders, since confirming isn't implemented yet.
    textFrom->SetText("0x0000…0000");
    // The only text that comes from the withdrawal: its token's address, not its recipient's.
    textTo->SetText(data.tokenAddress);
    textNetwork->SetText("Vantu Mainnet");
    textGasVNT->SetText("0.0000 VNT");
    textGasUSD->SetText("$0.00");
}

void ContractInteractionPopup::OnClickConfirm() {
    static constexpr LocText::Text missing{"locid.contract.missing", "Confirming isn't implemented yet."};
    ToastHelper::Show(missing());
}
