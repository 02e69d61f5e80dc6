#pragma once

#include "battle/net/FighterInfo.h"
#include "engine/core/OrderedMap.h"
#include "models/battle/BattleGameInfo.h"

#include <string>
#include <vector>

class CardBattleStage;

/// What kind of battle is shown, from whose side, and who fights. Created from the player's CardBattleStage;
/// the phases and the HUD read it.
struct BattleConfig {
    /// The stickers that a player's creatures show, by event, such as "kill"
    using StickerMap = OrderedMap<std::string, std::string>;

    explicit BattleConfig(const CardBattleStage& stage);

    /// Called at the start, and again for each further scene of a stage.
    void SetBattleHeader(const BattleGameInfo& header);
    const BattleGameInfo& GetBattleHeader() const { return battleHeader; }
    /// Moves on to the next scene of a replay, which has only one header for all scenes.
    void AdvanceReplayScene();

    // About a fighter in the header. The level is 1 except in PvE.
    CharacterClass GetCharacterClass(const std::string& fighterId) const;
    int GetCharacterLevel(const std::string& fighterId) const;
    /// Null if the team's player has no stickers.
    const StickerMap* GetStickerConfig(int team) const;

    /// Whether the player can't play cards, because this is a replay or somebody else's battle.
    bool IsWatching() const { return isReplay || isObserver; }

    bool isReplay = false;
    bool isPvE = false;
    bool isObserver = true; ///< Whether the player is on neither side
    int mainViewTeam = 0;   ///< The team on the left: the player's own, or that of the watched friend

    int pveStageId = -1;
    int pveSceneIndex = -1; ///< From 0; -1 before the first header
    int pveSceneTotal = 0;
    bool isPvEBossStage = false;

    std::vector<FighterInfo> initFighters;       ///< As they were when the scene began
    std::vector<FighterInfo> beginRoundFighters; ///< As they were when the round began

private:
    const FighterSnapShot* FindFighter(const std::string& fighterId) const;
    void ReadPvEStage();
    void ReadStickers(const std::string& player);

    BattleGameInfo battleHeader;
    OrderedMap<std::string, StickerMap> stickerConfigMap; ///< By player
};
