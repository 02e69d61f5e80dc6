#pragma once

/// What a battle's reward came out of, as a part of its source. It is the chest's own id, too.
namespace ChestRewardIds {
/// Either chest.
inline constexpr const char* zlt_chest = "zlt_chest";
inline constexpr const char* zlt_chest_normal = "zlt_chest_normal";
inline constexpr const char* zlt_chest_jackpot = "zlt_chest_jackpot";
} // namespace ChestRewardIds
