#pragma once

#include "engine/core/Component.h"

#include <vector>

/// The base of those that copy a part of one object's place to others, over whatever the frame did to them.
class FollowTransform : public Component {
public:
    Ref<Transform> source;
    std::vector<Ref<Transform>> targets;

protected:
    void OnLateFrame() override;
    virtual void CopyTo(Transform& target) const = 0;
};

/// In the world.
class FollowPosition : public FollowTransform {
protected:
    void CopyTo(Transform& target) const override;
};

/// Within the parents of both.
class FollowPositionLocal : public FollowTransform {
protected:
    void CopyTo(Transform& target) const override;
};

class FollowScale : public FollowTransform {
protected:
    void CopyTo(Transform& target) const override;
};
