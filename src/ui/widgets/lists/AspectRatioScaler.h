#pragma once

#include "engine/core/Component.h"

/// Scales an image of 1280 x 800 units until it covers a screen of any shape.
class AspectRatioScaler : public Component {
protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    float lastScale = 1;
};
