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

/// A chest, large: what it promises and how long it takes. Once it is ready, the player opens it here.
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
    Ref<SceneObject> glow; ///< Behind a chest that is ready.
    Ref<BoosterView> booster;

    ViewData viewData;
    ServerChange change;
    bool isOpening = false; ///< Until the player knows what became of it.
    /// What was in it, until the player sees that.
    std::optional<RewardPopupData> unseenRewards;
};
