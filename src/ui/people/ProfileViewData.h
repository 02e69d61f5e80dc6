#pragma once

#include "engine/data/Letters.h"

#include <string>
#include <vector>

/// What a player's profile is opened with.
struct ProfileViewData {
    std::string userId;
    bool isIngame = false; ///< Opened from a battle, which asks for no profile.

    /// "0x…" and "true" or "false".
    static ProfileViewData FromLink(const std::vector<std::string>& texts) {
        if (texts.size() != 2) return {};
        return {texts[0], Letters::Lower(texts[1]) == "true"};
    }
};
