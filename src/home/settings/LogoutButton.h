#pragma once

#include "engine/core/Component.h"

/// Lets somebody else sign in, if the player is sure.
class LogoutButton : public Component {
public:
    /// For the layout's button.
    void LogOut();
};
