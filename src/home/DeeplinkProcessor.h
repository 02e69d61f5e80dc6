#pragma once

#include "engine/core/Component.h"
#include "ui/loading/BaseBoostrapScene.h"

class Json;

/// Opens what links lead to. Those that come during a battle wait until the player is at home.
class DeeplinkProcessor : public Component, public IBootstrapLauncher {
public:
    /// A link as the DeeplinkContainer keeps it. One that makes no sense opens nothing.
    static void ProcessDeeplink(const Json& link);

protected:
    void OnFrame() override;
};
