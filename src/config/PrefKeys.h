#pragma once

/// Keys of preferences that several subsystems use.
namespace PrefKeys {

inline constexpr const char* LastedPlayingStage = "lastedPlayingStage";
inline constexpr const char* Language = "_vexo.locale_2";
inline constexpr const char* MyAddress = "myAddress"; ///< id of the last player; developers can change it

} // namespace PrefKeys
