#pragma once

#include "models/economy/WithdrawHistoryData.h"
#include "ui/framework/ViewOf.h"

class Label;

/// What a call of a contract would say before it is signed. Nothing leads here yet: what it costs and who
/// sends it isn't known to the game.
class ContractInteractionPopup : public ViewOf<WithdrawData> {
public:
    // For the layout.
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
