#include "battle/flow/phases/BattlePhase.h"
#include "config/AppFlags.h"
#include "models/LocalPlayerProfile.h"

using enum PlayerPhase;

namespace {

bool HasReward() {
    return LocalPlayerProfile::Instance()->HasBattleReward();
}

/// Between two rounds. Starts the next round or scene, or ends the battle.
class NonePhase final : public BattlePhase {
public:
    explicit NonePhase(BattleContext& context)
        : BattlePhase(context) {}

    void OnEnter() override { isGameEnded = false; }

    PlayerPhase OnUpdate() override {
        if (AppFlags::IsTestPlayground()) return Playground;
        if (context.IsBusy()) return None;
        const int result = battle.GetResultStatus();
        if (result == battle.NoResult) {
            if (battle.IsFullStateNext()) battle.LoadFullState(); // the next round begins with one
            return Syncing;
        }
        if (isGameEnded) return None; // already handled; OnEnter resets this
        isGameEnded = true;
        if (result == battle.SceneWon && !HasReward() && !battle.HasEnded()) {
            if (!config.isReplay) return RequestScene;
            config.AdvanceReplayScene();
            return LoadNextScene;
        }
        context.onGameOver();
        return None;
    }

private:
    bool isGameEnded = false;
};

/// Requests the next scene, and waits for its header and its first state.
class RequestScenePhase final : public BattlePhase {
public:
    explicit RequestScenePhase(BattleContext& context)
        : BattlePhase(context) {}

    void OnEnter() override {
        hasHeader = false;
        battle.RequestNextScene();
    }

    PlayerPhase OnUpdate() override {
        if (!hasHeader && HasReward()) return None; // the reward means that this was the last scene
        if (hasHeader) {
            if (battle.IsFullStateNext()) return LoadNextScene;
        } else if (battle.HasNextBattleGameInfo() == 1) { // -1 if the battle has only one scene
            if (const auto header = battle.TakeNextBattleGameInfo()) config.SetBattleHeader(*header);
            hasHeader = true;
        }
        battle.Advance();
        return RequestScene;
    }

    std::optional<double> GetServerTimeout() const override { return GetDefaultTimeout(); }

private:
    bool hasHeader = false;
};

/// Waits until CardBattleController has built the next scene and restarted the phases.
class LoadNextScenePhase final : public BattlePhase {
public:
    explicit LoadNextScenePhase(BattleContext& context)
        : BattlePhase(context) {}

    void OnEnter() override {
        battle.TakeNextBattleGameInfo(); // resets the battle's result
        context.loadNextScene();
    }
    PlayerPhase OnUpdate() override {
        if (battle.HasEnded()) context.leave(); // the recording has no further scene
        return LoadNextScene;
    }
    std::optional<double> GetServerTimeout() const override { return GetDefaultTimeout(); }
};

} // namespace

std::unique_ptr<BattlePhase> BattlePhase::CreateScenePhase(PlayerPhase phase, BattleContext& context) {
    if (phase == RequestScene) return std::make_unique<RequestScenePhase>(context);
    if (phase == LoadNextScene) return std::make_unique<LoadNextScenePhase>(context);
    return std::make_unique<NonePhase>(context);
}
