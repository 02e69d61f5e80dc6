#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

/// Where a scene object is: position, turn and size relative to its parent. Every object has exactly one.
class Transform : public Component {
public:
    Vec2 GetLocalPosition() const { return localPosition; }
    virtual void SetLocalPosition(Vec2 position);
    /// Degrees, counter-clockwise.
    float GetLocalRotation() const { return localRotation; }
    void SetLocalRotation(float degrees);
    /// Negative sizes mirror.
    Vec2 GetLocalScale() const { return localScale; }
    void SetLocalScale(Vec2 scale);

    Vec2 GetPosition() const { return GetWorldMatrix() * Vec2(); }
    void SetPosition(Vec2 position);
    float GetRotation() const;
    /// The size in the world, with the sign of all mirrorings above.
    Vec2 GetScale() const;

    const Affine& GetWorldMatrix() const;
    Vec2 ToWorld(Vec2 local) const { return GetWorldMatrix() * local; }
    Vec2 ToLocal(Vec2 world) const { return GetWorldMatrix().Inverse() * world; }

    /// Brings the object to a place in the world, whatever its parent.
    void SetWorldMatrix(const Affine& matrix);

protected:
    friend class SceneObject;
    friend struct TreeCopy;

    void CopyPlacement(const Transform& other);

    /// Tells this object and all below that they may be elsewhere.
    void MarkMoved();

    Vec2 localPosition;
    float localRotation = 0;
    Vec2 localScale = {1, 1};

private:
    mutable Affine worldMatrix;
    mutable bool isMatrixOutdated = true;
};
