#pragma once

#include "models/economy/WithdrawHistoryData.h"
#include "ui/widgets/lists/DynamicScrollerCellView.h"

class Image;
class Label;
class WithdrawalClaims;

/// A row in the history of withdrawals. If the withdrawal is ready, the row shows the unclaimed amount, and a
/// tap claims it.
class WithdrawHistoryCellItem : public DynamicScrollerCellView {
public:
    void Show(const WithdrawData& withdrawal);

    // Called by the layout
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
    Ref<SceneObject> claim; ///< tells the player to tap the row
    Ref<SceneObject> waiting;

    WithdrawData data;
    /// The component of the surrounding screen.
    Ref<WithdrawalClaims> claims;
};
