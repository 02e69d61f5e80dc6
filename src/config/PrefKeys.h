#pragma once

/// Settings that several subsystems read.
namespace PrefKeys {

inline constexpr const char* LastedPlayingStage = "lastedPlayingStage";
inline constexpr const char* Language = "_vexo.locale_2";

} // namespace PrefKeys
