#pragma once

#include "ui/loading/BaseBoostrapScene.h"

/// Opens the home: its first screen, its services and its music. The launchers follow once the player's data
/// is there.
class HomeBoostrap : public BaseBoostrapScene {
protected:
    std::vector<Component*> GetLaunchers() override;
    void EnsureMain() override;
};
