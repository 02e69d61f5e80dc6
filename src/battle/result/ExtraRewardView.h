#pragma once

#include "models/economy/RewardItem.h"
#include "ui/framework/ViewOf.h"

#include <string>
#include <vector>

class DroppedItemSlotView;
class Label;
class LocalizedText;

/// What an ExtraRewardView shows.
struct ExtraRewardViewData {
    std::string stageName;               ///< No text mentions the stage if this is empty
    int rewardZLTAmount = -1;            ///< -1 if there is none
    std::vector<BattleRewardItem> drops; ///< All other items
};

/// Shows what a stage has given on top of its usual rewards:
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
    Ref<DroppedItemSlotView> sampleDrop; ///< The original that the others are copied from
    std::vector<Ref<DroppedItemSlotView>> drops;
};
