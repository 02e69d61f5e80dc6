#pragma once

#include "ui/loading/BaseBoostrapScene.h"

/// Gets the battle's scene ready for any screen before the battle begins in it.
class CardBattleBoostrap : public BaseBoostrapScene {
protected:
    std::vector<Component*> GetLaunchers() override { return {controller}; }
    void EnsureMain() override;

private:
    friend Reflection;

    /// What all cameras see depends on the screen's shape.
    void FitCameras();

    Ref<Component> controller; ///< Placed disabled.
};
