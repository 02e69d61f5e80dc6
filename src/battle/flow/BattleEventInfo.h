#pragma once

#include <optional>
#include <string>

// Payloads of the BattleEventBus. Fighters are referred to by id; teams are 0 and 1.

/// An attack that is being played has reached another phase.
struct AnimationTriggerInfo {
    int uniqueTurnId = 0; ///< The turn's processId
    std::string vexoId;   ///< The fighter that acts
    int hitIndex = 0;
    std::string phase; ///< A TurnPhase
};

struct FighterHpInfo {
    std::string vexoId;
    int hp = 0;
    int lastStandTurns = 0;
};

/// A fighter shows its player's sticker for an event, if there is one.
struct StickerInfo {
    std::string vexoId;
    std::string stickerId; ///< The event, such as "kill"
};

/// A number that belongs to a fighter
struct FighterValueInfo {
    std::string fighterId;
    int val = 0;
    /// Whether the value comes from the mirrored battle state, and not from a turn being played.
    bool isSync = false;
};
struct FighterArmorInfo : FighterValueInfo {};
struct FighterTemporaryDamageInfo : FighterValueInfo {};
struct FighterBuffInfo : FighterValueInfo {}; ///< The value is packed by RustBattleState::PackBuff.

/// A team's energy, or how many cards it has in a pile
struct TeamValueInfo {
    int teamNo = 0;
    int value = 0;
};

struct PvEProcessInfo {
    bool hasBoss = false;
    int stageId = 0;
    int sceneIndex = 0;
    int totalScene = 0;
    std::string enemies; ///< The name of their team
};

struct PickCardResponse {
    std::string uniqueCardId;
    std::optional<std::string> errorMsg; ///< Why the card can't be picked; empty if it can
};
