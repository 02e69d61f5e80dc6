#pragma once

/// Settings that several subsystems read.
namespace PrefKeys {

inline constexpr const char* LastedPlayingStage = "lastedPlayingStage";
inline constexpr const char* Language = "_vexo.locale_2";
inline constexpr const char* MyAddress = "myAddress"; ///< Of who signed in last, for developers to change.

} // namespace PrefKeys
