#pragma once

#include "ui/loading/BaseBoostrapScene.h"

/// Tells the player at home in toasts what his guild writes, and whether the line for that is open. The
/// remote configuration can switch both off.
class HomeChatToasts : public Component, public IBootstrapLauncher {
protected:
    void OnEnabled() override;
};
