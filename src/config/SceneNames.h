/*
 * Gives scene names as constants, so that a mistyped name fails to compile.
 */
#pragma once

/// The names of scenes, for Main::LoadScene.
namespace SceneNames {

inline constexpr const char* Home = "Home";
inline constexpr const char* Splash = "Splash";
inline constexpr const char* Transitioning = "Transitioning";
inline constexpr const char* UpdateData = "UpdateData";
inline constexpr const char* BattleResultPvE = "BattleResultPvE";
inline constexpr const char* BattleResultPvP = "BattleResultPvP";
inline constexpr const char* Loading = "Loading";
// The text differs from the constant's name, unlike the others here, so a scene name can't be
// derived from the constant.
inline constexpr const char* CardBattle = "CardBattleV2";

} // namespace SceneNames
