#pragma once

/// The chests from which a battle's reward can come. Their ids are contained in BattleRewardItem::source.
namespace ChestRewardIds {
/// Matches both chests below.
inline constexpr const char* zlt_chest = "zlt_chest";
inline constexpr const char* zlt_chest_normal = "zlt_chest_normal";
inline constexpr const char* zlt_chest_jackpot = "zlt_chest_jackpot";
} // namespace ChestRewardIds
