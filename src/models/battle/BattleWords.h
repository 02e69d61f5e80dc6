#pragma once

// The names of battle phases, roles and modes that servers and records use.

namespace TurnPhase {
inline constexpr const char* Preparation = "preparation";
inline constexpr const char* Attacking = "attacking";
inline constexpr const char* PreDamaging = "pre_damaging";
inline constexpr const char* PostDamaging = "post_damaging";
inline constexpr const char* Countering = "countering";
inline constexpr const char* Ending = "ending";
} // namespace TurnPhase

namespace TurnRole {
inline constexpr const char* Attacker = "attacker";
inline constexpr const char* Defender = "defender";
} // namespace TurnRole

namespace PvPType {
inline constexpr const char* arena = "arena";
inline constexpr const char* challenge = "challenge";
inline constexpr const char* colosseum = "colosseum";
inline constexpr const char* tournament = "tournament";
} // namespace PvPType
