#pragma once

#include "models/economy/WithdrawHistoryData.h"
#include "ui/widgets/lists/DynamicScrollerCellView.h"

class Image;
class Label;
class WithdrawalClaims;

/// A withdrawal in the wallet's history. One that is ready shows what the chain still holds of it, and a
/// touch claims that.
class WithdrawHistoryCellItem : public DynamicScrollerCellView {
public:
    void Show(const WithdrawData& withdrawal);

    // For the layout's button.
    void OnClick();

protected:
    void OnCreated() override;

private:
    friend Reflection;

    void Refresh();

    Ref<Image> icon;
    Ref<Label> timeText;
    Ref<Label> amountText;
    Ref<Label> statusText;
    Ref<SceneObject> bgReady;
    Ref<SceneObject> claim; ///< Says that a touch claims it.
    Ref<SceneObject> waiting;

    WithdrawData data;
    /// The screen's.
    Ref<WithdrawalClaims> claims;
};
