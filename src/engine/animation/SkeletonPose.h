#pragma once

#include "engine/core/Math.h"

#include <cstdint>
#include <vector>

/// How a bone stands in its parent.
struct BonePose {
    float x = 0;
    float y = 0;
    float rotation = 0;
    float scaleX = 1;
    float scaleY = 1;
    float shearX = 0;
    float shearY = 0;

    Affine ToAffine() const;
};

struct SlotPose {
    Color color;
    int attachment = -1; ///< number of the name in SlotData::attachments; -1 shows nothing
};

/// Everything about a skeleton that animations can change.
struct SkeletonPose {
    std::vector<BonePose> bones;
    std::vector<SlotPose> slots;
    std::vector<std::uint16_t> drawOrder; ///< slots from back to front
    std::vector<float> ik;                ///< how strongly each constraint acts

    /// Goes this part of the way towards another pose of the same skeleton. Attachments and draw order can't
    /// go half the way: they are the other's at once.
    void BlendTo(const SkeletonPose& other, float part);
};

/// The same angle between -180 and 180 degrees.
inline float WrapDegrees(float degrees) {
    return degrees - 360 * std::nearbyint(degrees / 360);
}
