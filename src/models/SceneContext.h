#pragma once

#include "engine/data/Json.h"
#include "models/GameStage.h"
#include "models/creatures/PreloadMyTeamData.h"

#include <memory>
#include <string>

/// Where the player is and was, and what the scenes there hand to each other. LocalPlayerProfile has them.
class SceneContext {
public:
    struct PvEInfo {
        int worldId = 0;
        int stageId = 0;
    };

    void PushCardBattleStage(std::shared_ptr<GameStage> stage);
    void PushHomeStage();

    const GameStage& GetPlayingStage() const { return *playingStage; }
    /// The stage before; none at first.
    const GameStage* GetLastStage() const { return lastStage.get(); }
    /// The battle that is being played; none at home, or when it is one of another kind.
    template <class Stage>
    std::shared_ptr<Stage> GetCardBattleStage() const {
        return playingStage->IsCardBattleStage() ? std::dynamic_pointer_cast<Stage>(playingStage) : nullptr;
    }
    /// Writes both stages to the log.
    void LogStages() const;

    PreloadMyTeamData activeTeamData;
    /// The last place in the campaign.
    PvEInfo pveInfo;
    /// The result screen takes it.
    Json jLastBattleReward;
    bool HasBattleReward() const { return !jLastBattleReward.IsNone(); }
    /// The last battle that the player gave up. Its server may not have heard it.
    std::string surrenderedBattle;

private:
    std::shared_ptr<GameStage> lastStage;
    std::shared_ptr<GameStage> playingStage = std::make_shared<HomeStage>();
};
