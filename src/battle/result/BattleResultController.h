#pragma once

#include "battle/flow/SilenceWatch.h"
#include "battle/result/BattleRewards.h"
#include "engine/core/Component.h"
#include "models/battle/BattleResultType.h"

#include <vector>

class ResultChest;
class ResultTeam;
class RewardItemView;
struct BattleConfig;

/// The scene after a battle that the player has fought. Shows the team, then the rewards, then the chest if
/// there is one. The confirm button leads from page to page, and finally home.
class BattleResultController : public Component {
public:
    // Called by the layout's buttons
    void OnConfirm();
    /// Goes home at once.
    void Leave();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

    /// Derived classes override these to show what only their kind of battle has.
    virtual void ShowResult(const BattleConfig&, BattleResultType) {}
    virtual void ShowRating(const BattleRewards::Rating&) {}
    virtual void ShowExtra(const std::vector<BattleRewardItem>&) {}

private:
    friend Reflection;
    enum class Page { Team, Rewards, Chest };

    void ShowPage(Page next);
    void ReceiveLateRewards();
    void TakeRewards();

    Ref<SceneObject> countingCircle; ///< Shown while the rewards haven't arrived yet
    Ref<SceneObject> winBg;
    Ref<SceneObject> loseBg;
    Ref<SceneObject> drawBg;
    Ref<ResultTeam> teamHolder;
    Ref<SceneObject> rewardHolder;
    Ref<ResultChest> chestHolder;
    Ref<RewardItemView> prefabReward;
    std::vector<Ref<RewardItemView>> rewardViews;

    int myTeam = 0;
    BattleRewards rewards;
    bool isAwaitingRewards = false;
    SilenceWatch silence; ///< Used while waiting for the rewards
    Page page = Page::Team;
    double lastClickedAt = 0;
    bool isLeaving = false;
};
