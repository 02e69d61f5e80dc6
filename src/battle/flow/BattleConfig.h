#pragma once

#include "battle/net/FighterInfo.h"
#include "engine/core/OrderedMap.h"
#include "models/battle/BattleGameInfo.h"

#include <string>
#include <vector>

class CardBattleStage;

/// What kind of battle is shown, from whose side, and who stands in it. The battle's scene makes one from the
/// player's stage; phases and HUD read it.
struct BattleConfig {
    /// A player's stickers: what each condition lets his creatures show.
    using StickerMap = OrderedMap<std::string, std::string>;

    explicit BattleConfig(const CardBattleStage& stage);

    /// Also for the next scene of a stage.
    void SetBattleHeader(const BattleGameInfo& header);
    const BattleGameInfo& GetBattleHeader() const { return battleHeader; }
    /// A replay has no new header for each scene.
    void AdvanceReplayScene();

    // Of a fighter in the header. Only chimeras' levels count, so all others have 1.
    CharacterClass GetCharacterClass(const std::string& fighterId) const;
    int GetCharacterLevel(const std::string& fighterId) const;
    /// None when the team's player has no stickers.
    const StickerMap* GetStickerConfig(int team) const;

    /// Nobody can play cards here: the battle is over already, or somebody else's.
    bool IsWatching() const { return isReplay || isObserver; }

    bool isReplay = false;
    bool isPvE = false;
    bool isObserver = true; ///< The player is none of those who play.
    int mainViewTeam = 0;   ///< On the left: the player's own team, or that of the friend whom he watches.

    int pveStageId = -1;
    int pveSceneIndex = -1; ///< Counts from 0; before the first header there is none.
    int pveSceneTotal = 0;
    bool isPvEBossStage = false;

    std::vector<FighterInfo> initFighters;       ///< of the state from which the scene was built
    std::vector<FighterInfo> beginRoundFighters; ///< as the round began

private:
    const FighterSnapShot* FindFighter(const std::string& fighterId) const;
    void ReadPvEStage();
    void ReadStickers(const std::string& player);

    BattleGameInfo battleHeader;
    OrderedMap<std::string, StickerMap> stickerConfigMap; ///< by player
};
