#pragma once

#include <array>

/// Who is drawn over whom on the battlefield: a figure's sorting order.
namespace FighterOrders {

/// By the place where a fighter stands. Those further down the field are drawn over those behind.
inline constexpr std::array ByPosition = {4, 1, 6, 3, 0, 5, 2};
inline constexpr int Attacker = 22;
inline constexpr int Defender = 21;

} // namespace FighterOrders
