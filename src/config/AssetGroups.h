#pragma once

/// The names of groups of art and sounds in the content packs.
namespace AssetGroups {

inline constexpr const char* Common = "ui";
inline constexpr const char* CardBattle = "card-battle";
inline constexpr const char* CardBase = "card-base";
inline constexpr const char* CardSmall = "card-small";
inline constexpr const char* BattleField = "battle-field";
inline constexpr const char* SkeletonTextures = "vintrel_skeletontextures";
inline constexpr const char* WikiTextures = "vintrel_wikitextures";
inline constexpr const char* Musics = "vintrel_musics";
inline constexpr const char* Sounds = "vintrel_sounds";
inline constexpr const char* CardV1SpriteSheet = "vintrel_spritesheets";

} // namespace AssetGroups
