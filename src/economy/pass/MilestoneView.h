#pragma once

#include "engine/core/Component.h"
#include "models/economy/UserBattlePassesData.h"
#include "ui/framework/ServerChange.h"

#include <vector>

class RewardItemView;

/// A step of one of the two passes, with its rewards and whether they can be claimed.
class MilestoneView : public Component {
public:
    void Setup(BattlePassType type, const BattlePassMilestone& milestone, bool isLocked);

private:
    friend Reflection;

    void OnClaim();

    std::vector<Ref<RewardItemView>> rewardViews;
    Ref<SceneObject> panelReady;
    Ref<SceneObject> glow;
    Ref<SceneObject> panelClaimed;
    Ref<SceneObject> locker;

    ClaimableStep data;
    ServerChange change;
};
