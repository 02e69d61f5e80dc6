/*
 * Turns a sorting layer's name into its position in Names, so "Effect" gives 2.
 */
#include "engine/stage/SortingLayers.h"

#include "engine/core/Log.h"

#include <algorithm>

int SortingLayers::GetRank(std::string_view name) {
    const auto* found = std::ranges::find(Names, name);
    if (found != std::end(Names)) return static_cast<int>(found - Names);
    Log::Warning("Unknown sorting layer {}", name);
    return 0;
}
