#pragma once

#include "engine/core/Callback.h"

#include <string>

/// Data for EmailLoginPanel
struct LoginPanelData {
    /// Called when the login slice has a token that can be exchanged for a game token. If the game's server
    /// refuses it, show the panel again.
    Callback<> onLoggedIn;
    /// Why the player has to log in again. Empty if there is nothing special to say.
    std::string notice = {};
};
