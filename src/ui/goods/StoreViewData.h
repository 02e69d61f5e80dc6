#pragma once

#include <string>

/// What the store is opened with: without a player he buys for himself.
struct StoreViewData {
    std::string title;
    std::string userId; ///< Who gets what is bought.
};
