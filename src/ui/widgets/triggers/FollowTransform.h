#pragma once

#include "engine/core/Component.h"

#include <vector>

/// Base of components that copy a part of one object's transform to others. That happens late in each frame,
/// and so overrides other changes.
class FollowTransform : public Component {
public:
    Ref<Transform> source;
    std::vector<Ref<Transform>> targets;

protected:
    void OnLateFrame() override;
    virtual void CopyTo(Transform& target) const = 0;
};

/// Copies the position in the world.
class FollowPosition : public FollowTransform {
protected:
    void CopyTo(Transform& target) const override;
};

/// Copies the position within the parent.
class FollowPositionLocal : public FollowTransform {
protected:
    void CopyTo(Transform& target) const override;
};

class FollowScale : public FollowTransform {
protected:
    void CopyTo(Transform& target) const override;
};
