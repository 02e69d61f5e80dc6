#pragma once

#include "battle/net/FighterInfo.h"
#include "models/GameStage.h"
#include "models/battle/BattleGameInfo.h"
#include "models/battle/MMRequest.h"
#include "models/creatures/PreloadMyTeamData.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

class RustBattleState;

/// The game stage while the player is in a battle or watches one. Created from the battle's first state on
/// the way into the battle, and read by all of its scenes.
class CardBattleStage : public GameStage {
public:
    CardBattleStage(std::shared_ptr<RustBattleState> initBattleData,
                    std::optional<BattleGameInfo> battleGameInfo);

    Stage GetStage() const override { return Stage::CardBattle; }
    virtual bool IsReplay() const { return false; }

    FetchedBattleData data;
    std::vector<FighterInfo> fighters;
    std::optional<BattleGameInfo> battleGameInfo;
    /// The request that led to the battle; empty if the player only watches. After a restart of the client,
    /// only the mode and the stage are known.
    std::optional<MMRequest> request;
    /// The player whose battle was chosen for watching; it's shown from this player's side. Empty in the
    /// player's own battles, and after re-entering a battle.
    std::string watchedFriend;
    int resultStatus = -1; ///< See IBattleDataProcessor::GetResultStatus
    std::shared_ptr<RustBattleState> initBattleData;
};

class PvPBattleStage final : public CardBattleStage {
public:
    using CardBattleStage::CardBattleStage;
};

/// A battle against the computer, with several scenes.
class PvEBattleStage final : public CardBattleStage {
public:
    using CardBattleStage::CardBattleStage;

    Stage GetStage() const override { return Stage::ChimeraBattle; }
};

class CardBattleReplayStage final : public CardBattleStage {
public:
    CardBattleReplayStage(std::shared_ptr<RustBattleState> initBattleData,
                          std::optional<BattleGameInfo> battleGameInfo, std::string replayData)
        : CardBattleStage(std::move(initBattleData), std::move(battleGameInfo))
        , replayData(std::move(replayData)) {}

    Stage GetStage() const override { return Stage::CardBattleReplay; }
    bool IsReplay() const override { return true; }

    std::string replayData; ///< Played by ReplayBattleDataProcessor
};
