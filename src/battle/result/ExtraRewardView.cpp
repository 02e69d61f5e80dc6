/*
 * Fills the popup for a stage's extra items: the text about the stage, the amount of ZLT and a
 * slot for each other item. The first two are hidden if they have no value, though their text is
 * still set.
 */
#include "battle/result/ExtraRewardView.h"

#include "app/util/CommonUtil.h"
#include "battle/result/DroppedItemSlotView.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "localization/LocalizedText.h"

REFLECT(ExtraRewardView, BaseUIView) {
    FIELDS(msgText, zlt, rewardAmountText, sampleDrop);
}

void ExtraRewardView::OnBeforeShow(const ViewData& info) {
    msgText->GetObject()->SetActive(!info.stageName.empty());
    msgText->SetTokens({LocText::Get(info.stageName, info.stageName)});
    // Only -1 hides this part; a total of 0 would show as "x 0".
    const bool hasZLT = info.rewardZLTAmount != -1;
    zlt->SetActive(hasZLT);
    rewardAmountText->SetText("x " + std::to_string(info.rewardZLTAmount));
    CommonUtil::ShowCachedViews<DroppedItemSlotView>(
        sampleDrop, info.drops, drops, [](DroppedItemSlotView& view, const BattleRewardItem& item) {
            view.SetInfo(item.itemId, item.amount);
        });
}
