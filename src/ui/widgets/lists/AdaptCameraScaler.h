#pragma once

#include "engine/core/Component.h"

#include <vector>

class SceneCamera;

/// Lets the cameras that exist when it is created see as much of the world's height as its rectangle has.
class AdaptCameraScaler : public Component {
protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    /// Half the height, in whole units of the layout.
    int lastCameraSize = 0;
    std::vector<Ref<SceneCamera>> allCamera;
};
