#pragma once

#include "models/economy/ChestListData.h"
#include "ui/framework/ServerChange.h"
#include "ui/framework/ViewOf.h"
#include "ui/goods/RewardPopupData.h"

#include <optional>

class BoosterView;
class Image;
class Label;
class TimeLeft;

struct ChestInfoViewData {
    int chestIndex = 0;
    std::string chestType = ChestType::gold;
};

/// Shows a chest with its possible rewards and the remaining time. The player opens it here.
class HomeChestInfoView : public ViewOf<ChestInfoViewData> {
public:
    using ViewData = ChestInfoViewData;

    void OnClickClaim();

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const ViewData& data) override;
    void OnHided() override;
    void OnRefresh() override;
    void OnPlayerChanged() override;

private:
    friend Reflection;

    void Fill();
    void OnAnswered(const ActionPtr& action);
    void PlayOpening(RewardPopupData rewards);

    Ref<Image> icon;
    Ref<Label> nameText;
    Ref<Label> goldText;
    Ref<TimeLeft> cooldownText;
    Ref<SceneObject> cooldown;
    Ref<SceneObject> buttonClaim;
    Ref<SceneObject> glow; ///< behind a chest that is ready
    Ref<BoosterView> booster;

    ViewData viewData;
    ServerChange change;
    bool isOpening = false; ///< from the tap until the outcome is known
    /// The chest's contents, until the reward popup shows them.
    std::optional<RewardPopupData> unseenRewards;
};
