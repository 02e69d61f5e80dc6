#pragma once

#include "engine/core/Callback.h"

/// With what the EmailLoginPanel is shown.
struct LoginPanelData {
    /// A token is in the login slice now, ready for the game's own login. Should that refuse it, show the
    /// panel again.
    Callback<> onLoggedIn;
};
