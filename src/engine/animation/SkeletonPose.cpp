/*
 * Converts a bone's values to a matrix and blends whole poses in place. Blending pairs entries by
 * index, so the other pose needs at least as many bones, slots and constraints as this one.
 */
#include "engine/animation/SkeletonPose.h"

Affine BonePose::ToAffine() const {
    if (shearX == 0 && shearY == 0) return Affine::From({x, y}, rotation, {scaleX, scaleY});
    // Shear turns each axis separately. With rotation 30 and shearX 10, the x axis points to 40
    // degrees while the y axis stays at 120.
    const float right = Radians(rotation + shearX);
    const float up = Radians(rotation + 90 + shearY);
    return {std::cos(right) * scaleX,
            std::sin(right) * scaleX,
            std::cos(up) * scaleY,
            std::sin(up) * scaleY,
            x,
            y};
}

void SkeletonPose::BlendTo(const SkeletonPose& other, float part) {
    for (std::size_t i = 0; i < bones.size(); ++i) {
        BonePose& bone = bones[i];
        const BonePose& to = other.bones[i];
        bone.x = Lerp(bone.x, to.x, part);
        bone.y = Lerp(bone.y, to.y, part);
        // Turns the shorter way: from 170 to -170 the difference wraps to 20, so half of it gives
        // 180, not 0.
        bone.rotation += WrapDegrees(to.rotation - bone.rotation) * part;
        bone.scaleX = Lerp(bone.scaleX, to.scaleX, part);
        bone.scaleY = Lerp(bone.scaleY, to.scaleY, part);
        bone.shearX = Lerp(bone.shearX, to.shearX, part);
        bone.shearY = Lerp(bone.shearY, to.shearY, part);
    }
    for (std::size_t i = 0; i < slots.size(); ++i) {
        slots[i].color = Lerp(slots[i].color, other.slots[i].color, part);
        slots[i].attachment = other.slots[i].attachment;
    }
    for (std::size_t i = 0; i < ik.size(); ++i) ik[i] = Lerp(ik[i], other.ik[i], part);
    drawOrder = other.drawOrder;
}
