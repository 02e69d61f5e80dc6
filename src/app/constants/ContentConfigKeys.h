/*
 * Holds the texts by which configuration is looked up: the name of one group and a set of tags.
 * They are compile-time constants without any logic, so a lookup depends on each text matching its
 * record exactly.
 */
#pragma once

/// The names of configuration records in the content packs.
namespace ContentConfigKeys {

inline constexpr const char* GeneralGroup = "general";

namespace Tags {
inline constexpr const char* AbilitiesVexoTimelineTag = "abilities-vexo-1b";
inline constexpr const char* AbilitiesSlimeTimelineTag = "abilities-slime";
inline constexpr const char* BattleEffectsSheetsTag = "battle-effects-sheets";
inline constexpr const char* BattleEffectsTag = "battle-effects";
inline constexpr const char* BattleSoundsTag = "battle-sounds";
inline constexpr const char* CardSlimeAbilitiesTag = "card-abilities-slime";
// The name without a suffix belongs to vexo cards; the slime cards' record has "-slime" appended.
inline constexpr const char* CardVexoAbilitiesTag = "card-abilities";
inline constexpr const char* ConfigChimerasTag = "config-chimeras";
inline constexpr const char* PartStateTag = "part-state";
// Written with underscores, unlike the hyphens in the other tags.
inline constexpr const char* ConfigBanners = "config_banners";
inline constexpr const char* ConfigMockTowerBanners = "config-mock-towers";
} // namespace Tags

} // namespace ContentConfigKeys
