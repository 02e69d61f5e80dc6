#pragma once

#include "engine/data/Json.h"
#include "models/GameStage.h"
#include "models/creatures/PreloadMyTeamData.h"

#include <memory>
#include <string>

/// The current and the previous stage, and data that scenes pass to each other. Part of LocalPlayerProfile.
class SceneContext {
public:
    struct PvEInfo {
        int worldId = 0;
        int stageId = 0;
    };

    void PushCardBattleStage(std::shared_ptr<GameStage> stage);
    void PushHomeStage();

    const GameStage& GetPlayingStage() const { return *playingStage; }
    /// The previous stage; null at first.
    const GameStage* GetLastStage() const { return lastStage.get(); }
    /// The stage of the current battle. Null at home, or if the stage has another type.
    template <class Stage>
    std::shared_ptr<Stage> GetCardBattleStage() const {
        return playingStage->IsCardBattleStage() ? std::dynamic_pointer_cast<Stage>(playingStage) : nullptr;
    }
    /// Writes both stages to the log.
    void LogStages() const;

    PreloadMyTeamData activeTeamData;
    /// The last stage that the player started in the adventure.
    PvEInfo pveInfo;
    /// The reward of the last battle, for the result screen.
    Json jLastBattleReward;
    bool HasBattleReward() const { return !jLastBattleReward.IsNone(); }
    /// The id of the last battle that the player surrendered. It is needed to send the surrender again if the
    /// server hasn't received it.
    std::string surrenderedBattle;

private:
    std::shared_ptr<GameStage> lastStage;
    std::shared_ptr<GameStage> playingStage = std::make_shared<HomeStage>();
};
