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

/// The player is in a battle, or watches one. Whoever leads into it makes the stage from the battle's first
/// state, and all scenes of the battle read it.
class CardBattleStage : public GameStage {
public:
    CardBattleStage(std::shared_ptr<RustBattleState> initBattleData,
                    std::optional<BattleGameInfo> battleGameInfo);

    Stage GetStage() const override { return Stage::CardBattle; }
    virtual bool IsReplay() const { return false; }

    FetchedBattleData data;
    std::vector<FighterInfo> fighters;
    std::optional<BattleGameInfo> battleGameInfo;
    /// What led into it; none for who only watches. Of a battle that was found again only the mode and the
    /// stage are known.
    std::optional<MMRequest> request;
    /// Whose battle the player has chosen to watch, and so sees from that side. Empty for his own, and where
    /// he only came back to it.
    std::string watchedFriend;
    int resultStatus = -1; ///< See IBattleDataProcessor::GetResultStatus.
    std::shared_ptr<RustBattleState> initBattleData;
};

class PvPBattleStage final : public CardBattleStage {
public:
    using CardBattleStage::CardBattleStage;
};

/// Against the computer, in several scenes.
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

    std::string replayData; ///< For ReplayBattleDataProcessor.
};
