#pragma once

#include "engine/core/Component.h"
#include "engine/stage/SkeletonFigure.h"

#include <limits>

/// Keeps its object at a bone of a figure, in the world or on a canvas: for health bars, accessories
/// and the like.
class BoneFollower : public Component {
public:
    /// If this is null, the nearest figure is followed, on the object itself or on one of its ancestors.
    Ref<SkeletonFigure> figure;
    std::string bone;
    /// Whether the object rotates, mirrors and scales with the bone.
    bool followsRotation = true;
    /// The object never gets below this height in its parent, even if the figure turns a somersault.
    float lowest = std::numeric_limits<float>::lowest();

    /// Moves the object to the bone now.
    void Follow();

protected:
    void OnEnabled() override { Follow(); }
    void OnLateFrame() override { Follow(); }
};
