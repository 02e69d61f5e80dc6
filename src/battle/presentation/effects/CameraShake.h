#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

/// Shakes its camera after a hit. Other code can move the camera meanwhile.
class CameraShake : public Component {
public:
    /// `distance` is the strength at the beginning, in world units. The shaking ends after 0.2 s.
    void Shake(float distance);

protected:
    void OnLateFrame() override;
    void OnDisabled() override { SetOffset({}); }

private:
    void SetOffset(Vec2 newOffset);

    float strength = 0;
    float time = 0;
    Vec2 offset;
};
