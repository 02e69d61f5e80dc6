/*
 * Gives code constants for sounds, each a folder and a name without a file extension. The folder
 * doesn't always follow the constant's name: BattleStart is in "UI", while the other Battle sounds
 * are in "battle".
 */
#pragma once

/// The names of sounds that code plays.
namespace SoundNames {

inline constexpr const char* NormalClick = "common/normal-click";
inline constexpr const char* NegativeClick = "common/negative-click";
// The same sound as NegativeClick, written out again, so changing one leaves the other as it was.
inline constexpr const char* ForbiddenClick = "common/negative-click";
inline constexpr const char* CardFlip = "common/card-flip-2";
inline constexpr const char* ShieldBreak = "common/shield-break";
inline constexpr const char* BattleStart = "UI/BattleStart";
inline constexpr const char* Reward = "UI/Reward";
inline constexpr const char* WheelTick = "UI/WheelTick";
inline constexpr const char* BattleRound = "battle/round";
inline constexpr const char* BattleEnergy = "battle/energy";
inline constexpr const char* BattleCountdown = "battle/countdown";
inline constexpr const char* BattleCritical = "battle/critical";
inline constexpr const char* BattleHitNormal = "battle/hit-normal";
inline constexpr const char* BattleEvade = "battle/evade";

} // namespace SoundNames
