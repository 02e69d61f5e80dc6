#pragma once

#include "models/economy/RewardItem.h"
#include "ui/framework/ViewOf.h"

#include <string>
#include <vector>

class DroppedItemSlotView;
class Label;
class LocalizedText;

/// With what the ExtraRewardView is shown.
struct ExtraRewardViewData {
    std::string stageName;               ///< Where nobody knows it, nothing is said of it.
    int rewardZLTAmount = -1;            ///< -1 when there is none.
    std::vector<BattleRewardItem> drops; ///< whatever else there was
};

/// Tells what a stage has brought on top of its usual rewards:
///
///     UIManager::Instance()->Show(ViewNames::GameOver::ExtraReward,
///                                 {.initData = ExtraRewardView::ViewData{stage, 5}});
class ExtraRewardView : public ViewOf<ExtraRewardViewData> {
public:
    using ViewData = ExtraRewardViewData;

protected:
    void OnBeforeShow(const ViewData& info) override;

private:
    friend Reflection;

    Ref<LocalizedText> msgText;
    Ref<SceneObject> zlt;
    Ref<Label> rewardAmountText;
    Ref<DroppedItemSlotView> sampleDrop; ///< of which the others are copies
    std::vector<Ref<DroppedItemSlotView>> drops;
};
