#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

/// The position, rotation and scale of a scene object, relative to its parent. Every object has exactly one.
class Transform : public Component {
public:
    Vec2 GetLocalPosition() const { return localPosition; }
    virtual void SetLocalPosition(Vec2 position);
    /// In degrees, counter-clockwise.
    float GetLocalRotation() const { return localRotation; }
    void SetLocalRotation(float degrees);
    /// Negative values mirror.
    Vec2 GetLocalScale() const { return localScale; }
    void SetLocalScale(Vec2 scale);

    Vec2 GetPosition() const { return GetWorldMatrix() * Vec2(); }
    void SetPosition(Vec2 position);
    float GetRotation() const;
    /// The product of the object's own scale and those of all objects above it.
    Vec2 GetScale() const;

    const Affine& GetWorldMatrix() const;
    Vec2 ToWorld(Vec2 local) const { return GetWorldMatrix() * local; }
    Vec2 ToLocal(Vec2 world) const { return GetWorldMatrix().Inverse() * world; }

    /// Sets the position, rotation and scale so that the object has this matrix in the world.
    void SetWorldMatrix(const Affine& matrix);

protected:
    friend class SceneObject;
    friend struct TreeCopy;

    void CopyPlacement(const Transform& other);

    /// Marks the world matrix as outdated, here and in all objects below, and notifies their components.
    void MarkMoved();

    Vec2 localPosition;
    float localRotation = 0;
    Vec2 localScale = {1, 1};

private:
    mutable Affine worldMatrix;
    mutable bool isMatrixOutdated = true;
};
