#pragma once

#include <string>

/// What a player's profile is opened with.
struct ProfileViewData {
    std::string userId;
    bool isIngame = false; ///< Opened from a battle.
};
