#pragma once

#include "engine/core/Component.h"
#include "engine/stage/SkeletonFigure.h"

#include <limits>

/// Keeps its object where a bone of a figure is, in the world as on a canvas: health bars, accessories and
/// what else goes along.
class BoneFollower : public Component {
public:
    /// None for the nearest one above.
    Ref<SkeletonFigure> figure;
    std::string bone;
    /// Whether it turns, mirrors and stretches with the bone.
    bool followsRotation = true;
    /// It never sinks below this height in its parent, whatever somersault the figure turns.
    float lowest = std::numeric_limits<float>::lowest();

    /// Goes there now.
    void Follow();

protected:
    void OnEnabled() override { Follow(); }
    void OnLateFrame() override { Follow(); }
};
