#pragma once

#include "ui/loading/BaseBoostrapScene.h"

/// Starts the home scene: its first screen, the matchmaking and the music. Once the store has restored its
/// data, the launchers are enabled.
class HomeBoostrap : public BaseBoostrapScene {
protected:
    std::vector<Component*> GetLaunchers() override;
    void EnsureMain() override;
};
