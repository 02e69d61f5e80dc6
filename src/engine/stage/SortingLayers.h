#pragma once

#include <string_view>

/// The groups in which things are drawn over one another, whatever their sorting orders. The game has these,
/// from back to front, and no others.
namespace SortingLayers {

inline constexpr std::string_view Names[] = {
    "Default",
    "Object",       ///< figures
    "Effect",       ///< what is to be seen in front of every figure
    "ObjectOverUI", ///< canvases over all others
};

/// The place of a layer in this list. An unknown one counts as the first, with a warning.
int GetRank(std::string_view name);

} // namespace SortingLayers
