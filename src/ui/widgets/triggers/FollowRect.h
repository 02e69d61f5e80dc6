#pragma once

#include "engine/core/Component.h"

#include <vector>

/// Copies the anchors, pivot, size and position of one rectangle to others.
class FollowRect : public Component {
public:
    Ref<RectTransform> source;
    std::vector<Ref<RectTransform>> targets;

protected:
    void OnLateFrame() override;
};
