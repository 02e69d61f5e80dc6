#pragma once

#include <optional>
#include <string>

// What comes with the events of the BattleEventBus. Fighters go by their ids, teams are 0 and 1.

/// A moment of an attack that is being acted out.
struct AnimationTriggerInfo {
    int uniqueTurnId = 0; ///< The turn's processId.
    std::string vexoId;   ///< Who acts.
    int hitIndex = 0;
    std::string phase; ///< A TurnPhase.
};

struct FighterHpInfo {
    std::string vexoId;
    int hp = 0;
    int lastStandTurns = 0;
};

/// A fighter shows what it feels.
struct StickerInfo {
    std::string vexoId;
    std::string stickerId;
};

/// A number that a fighter bears.
struct FighterValueInfo {
    std::string fighterId;
    int val = 0;
    /// The battle's state says so already; otherwise a turn that is being played brings it.
    bool isSync = false;
};
struct FighterArmorInfo : FighterValueInfo {};
struct FighterTemporaryDamageInfo : FighterValueInfo {};
struct FighterBuffInfo : FighterValueInfo {}; ///< As RustBattleState::PackBuff has it.

/// A team's energy, or a number of its cards.
struct TeamValueInfo {
    int teamNo = 0;
    int value = 0;
};

struct PvEProcessInfo {
    bool hasBoss = false;
    int stageId = 0;
    int sceneIndex = 0;
    int totalScene = 0;
    std::string enemies; ///< What their team is called.
};

struct PickCardResponse {
    std::string uniqueCardId;
    std::optional<std::string> errorMsg; ///< None when the card may be picked.
};
