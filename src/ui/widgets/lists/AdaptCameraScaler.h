#pragma once

#include "engine/core/Component.h"

#include <vector>

class SceneCamera;

/// Makes cameras show a part of the world that is as high as its own rectangle. Only affects cameras that
/// exist when it is created.
class AdaptCameraScaler : public Component {
protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    /// Half of the visible height, in whole layout units.
    int lastCameraSize = 0;
    std::vector<Ref<SceneCamera>> allCamera;
};
