#pragma once

#include "engine/core/Component.h"

/// Logs the player out after a confirmation.
class LogoutButton : public Component {
public:
    /// Called by the layout's button.
    void LogOut();
};
