#pragma once

#include <string>

/// The arguments of ViewNames::Store.
struct StoreViewData {
    std::string title = {};
    std::string userId = {}; ///< The player who gets the purchases. If it's empty, the buyer does.
};
