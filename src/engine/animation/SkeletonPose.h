#pragma once

#include "engine/core/Math.h"

#include <cstdint>
#include <vector>

/// A bone's transform relative to its parent. Angles are in degrees.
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
    int attachment = -1; ///< index in SlotData::attachments; -1 shows nothing
};

/// Everything about a skeleton that animations can change.
struct SkeletonPose {
    std::vector<BonePose> bones;
    std::vector<SlotPose> slots;
    std::vector<std::uint16_t> drawOrder; ///< slots from back to front
    std::vector<float> ik;                ///< how strongly each constraint acts, from 0 to 1

    /// Moves this pose towards another one of the same skeleton, by a fraction from 0 to 1. Attachments and
    /// draw order can't be blended, so they are taken from the other pose.
    void BlendTo(const SkeletonPose& other, float part);
};

/// Returns the same angle between -180 and 180 degrees.
inline float WrapDegrees(float degrees) {
    return degrees - 360 * std::nearbyint(degrees / 360);
}
