#pragma once

#include "engine/core/Component.h"

class AdaptCameraScaler;

/// Scales a background of 1500 x 800 units until it covers the rectangle of the AdaptCameraScaler above it.
class AdaptBackgroundScaler : public Component {
protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Ref<AdaptCameraScaler> adaptCameraScaler;
    float lastScale = 1;
};
