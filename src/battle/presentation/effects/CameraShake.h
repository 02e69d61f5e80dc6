#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

/// Lets its camera tremble after a blow, around wherever others move it.
class CameraShake : public Component {
public:
    /// So many units of the world at first; it rests 0.2 s later.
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
