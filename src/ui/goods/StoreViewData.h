#pragma once

#include <string>

/// The arguments of ViewNames::Store.
struct StoreViewData {
    std::string title = {};
    std::string userId = {}; ///< Who gets the purchases. If it's empty, the player does.
};
