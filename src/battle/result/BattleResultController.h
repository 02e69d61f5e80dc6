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

/// The scene after a battle, for who has fought it: first his team, then what it has won, then the chest if
/// there was one. Each confirm leads on, at last home.
class BattleResultController : public Component {
public:
    // For the layout
    void OnConfirm();
    /// Home at once.
    void Leave();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

    /// What only one kind of battle shows.
    virtual void ShowResult(const BattleConfig&, BattleResultType) {}
    virtual void ShowRating(const BattleRewards::Rating&) {}
    virtual void ShowExtra(const std::vector<BattleRewardItem>&) {}

private:
    friend Reflection;
    enum class Page { Team, Rewards, Chest };

    void ShowPage(Page next);
    void ReceiveLateRewards();
    void TakeRewards();

    Ref<SceneObject> countingCircle; ///< while the server still counts the rewards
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
    SilenceWatch silence; ///< meanwhile
    Page page = Page::Team;
    double lastClickedAt = 0;
    bool isLeaving = false;
};
