#pragma once

#include "models/economy/WithdrawHistoryData.h"
#include "ui/framework/ViewOf.h"

class Label;

/// Shows a contract call before the player signs it. Nothing opens this view yet, since the game doesn't know
/// the sender and the fee.
class ContractInteractionPopup : public ViewOf<WithdrawData> {
public:
    // Called by the layout
    void OnClickConfirm();

protected:
    void OnBeforeShow(const WithdrawData& withdrawal) override;

private:
    friend Reflection;

    Ref<Label> textFrom;
    Ref<Label> textTo;
    Ref<Label> textNetwork;
    Ref<Label> textGasVNT;
    Ref<Label> textGasUSD;

    WithdrawData data;
};
