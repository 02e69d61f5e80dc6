#pragma once

#include "ui/loading/BaseBoostrapScene.h"

/// After a battle, reopens the page that led into it.
class ReturnFromBattle : public Component, public IBootstrapLauncher {
protected:
    void OnFirstFrame() override;
};
