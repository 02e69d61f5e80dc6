#pragma once

#include "ui/loading/BaseBoostrapScene.h"

/// Shows toasts when the guild's chat has a new message, and when the connection to it opens or closes. The
/// remote configuration can disable both.
class HomeChatToasts : public Component, public IBootstrapLauncher {
protected:
    void OnEnabled() override;
};
