#pragma once

#include "ui/loading/BaseBoostrapScene.h"

/// Prepares the battle's scene for the screen's size before the battle starts in it.
class CardBattleBoostrap : public BaseBoostrapScene {
protected:
    std::vector<Component*> GetLaunchers() override { return {controller}; }
    void EnsureMain() override;

private:
    friend Reflection;

    /// Adapts the cameras to the screen's aspect ratio.
    void FitCameras();

    Ref<Component> controller; ///< Disabled in the layout, and enabled once the scene is ready
};
