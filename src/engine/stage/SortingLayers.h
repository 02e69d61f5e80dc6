#pragma once

#include <string_view>

/// The sorting layers, from back to front. They take precedence over sorting orders, and there are no others.
namespace SortingLayers {

inline constexpr std::string_view Names[] = {
    "Default",
    "Object",       ///< figures
    "Effect",       ///< in front of all figures
    "ObjectOverUI", ///< canvases above all others
};

/// Returns a layer's index in this list. If the layer is unknown, logs a warning and returns 0.
int GetRank(std::string_view name);

} // namespace SortingLayers
