#pragma once

#include "engine/data/Letters.h"

#include <string>
#include <vector>

/// The arguments of ViewNames::Profile.
struct ProfileViewData {
    std::string userId;
    bool isIngame = false; ///< Opened from a battle. Then the profile isn't requested from the server.

    /// `texts` are the player's address, "0x…", and "true" or "false" for isIngame.
    static ProfileViewData FromLink(const std::vector<std::string>& texts) {
        if (texts.size() != 2) return {};
        return {texts[0], Letters::Lower(texts[1]) == "true"};
    }
};
