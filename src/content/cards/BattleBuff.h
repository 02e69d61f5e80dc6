#pragma once

#include <array>

/// An effect that stays on a fighter for some turns, as shown on its health bar. Battle servers refer to it
/// by its index in BattleBuffs.
struct BattleBuff {
    const char* icon;
    const char* negativeIcon = nullptr; ///< the icon for negative levels, if they exist
    bool isCounted = false;             ///< whether the level is shown
};

inline constexpr auto BattleBuffs = std::to_array<BattleBuff>({
    {"attack-up-stroke", "attack-down-stroke", true},
    {"speed-up-stroke", "speed-down-stroke", true},
    {"morale-up-stroke", "morale-down-stroke", true},
    {"stun-stroke"},
    {"fear-stroke"},
    {"sleep-stroke"},
    {"jinx-stroke"},
    {"chill-stroke"},
    {"aroma-stroke"},
    {"stench-stroke"},
    {"fragile-stroke"},
    {"lethal-stroke"},
    {"poison-stroke", nullptr, true},
    {"heal-block-stroke"},
    {"penetrate-stroke", nullptr, true},
    {"immune-stroke", nullptr, true},
    {"bind-stroke", nullptr, true},
    {"self-heal-stroke", nullptr, true},
});
