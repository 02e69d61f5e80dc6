#pragma once

#include <string>

/// What ViewNames::Store is opened with: for whom one buys there.
struct StoreViewData {
    std::string title = {};
    std::string userId = {}; ///< The player himself when empty.
};
