#pragma once

#include "engine/core/Callback.h"

#include <string>

/// With what the EmailLoginPanel is shown.
struct LoginPanelData {
    /// A token is in the login slice now, ready for the game's own login. Should that refuse it, show the
    /// panel again.
    Callback<> onLoggedIn;
    /// Why he has to log in again, if there is more to say than "Welcome!".
    std::string notice = {};
};
