#pragma once

#include <array>

/// The sorting orders of figures on the battlefield. Higher ones are drawn in front.
namespace FighterSortingOrders {

/// Indexed by the fighter's position in its team. Fighters further down on the screen are drawn in front.
inline constexpr std::array ByPosition = {4, 1, 6, 3, 0, 5, 2};
inline constexpr int Attacker = 22;
inline constexpr int Defender = 21;

} // namespace FighterSortingOrders
