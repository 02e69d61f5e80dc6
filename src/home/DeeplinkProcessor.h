#pragma once

#include "engine/core/Component.h"
#include "ui/loading/BaseBoostrapScene.h"

class Json;

/// Opens the screens that deep links lead to. During a battle, links wait until the player is back home.
class DeeplinkProcessor : public Component, public IBootstrapLauncher {
public:
    /// Opens a link from DeeplinkContainer, or nothing if the link is invalid.
    static void ProcessDeeplink(const Json& link);

protected:
    void OnFrame() override;
};
