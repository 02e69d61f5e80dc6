#pragma once

#include "engine/core/Component.h"

#include <vector>

/// Gives other rectangles the anchors, the pivot, the size and the place of one.
class FollowRect : public Component {
public:
    Ref<RectTransform> source;
    std::vector<Ref<RectTransform>> targets;

protected:
    void OnLateFrame() override;
};
