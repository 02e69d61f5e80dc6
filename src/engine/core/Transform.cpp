/*
 * Stores position, rotation and scale relative to the parent, and derives the world matrix from
 * them on demand. A changed value marks the matrices of the object and everything below it as
 * outdated; GetWorldMatrix recomputes and caches them. Setters for world values convert to local
 * ones and then take the same path.
 */
#include "engine/core/Transform.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/core/TreeChange.h"

REFLECT(Object) {}
REFLECT(Component, Object) {
    PROPERTY(enabled, IsEnabled, SetEnabled);
}
REFLECT(Transform, Component) {
    PROPERTY(position, GetLocalPosition, SetLocalPosition).Open();
    PROPERTY(rotation, GetLocalRotation, SetLocalRotation).Open();
    PROPERTY(scale, GetLocalScale, SetLocalScale).Open();
}

void Transform::SetLocalPosition(Vec2 position) {
    if (localPosition == position) return;
    localPosition = position;
    MarkMoved();
}

void Transform::SetLocalRotation(float degrees) {
    if (localRotation == degrees) return;
    localRotation = degrees;
    MarkMoved();
}

void Transform::SetLocalScale(Vec2 scale) {
    if (localScale == scale) return;
    localScale = scale;
    MarkMoved();
}

void Transform::SetPosition(Vec2 position) {
    const SceneObject* parent = GetObject()->GetParent();
    SetLocalPosition(parent ? parent->GetTransform()->ToLocal(position) : position);
}

float Transform::GetRotation() const {
    const Affine& matrix = GetWorldMatrix();
    // A negative determinant is read as a mirrored x axis. With scale (-1, 1) and no rotation, a
    // is -1, and the flipped sign gives 0 degrees instead of 180.
    const float mirrored = matrix.Determinant() < 0 ? -1.0f : 1.0f;
    return Degrees(std::atan2(matrix.b * mirrored, matrix.a * mirrored));
}

Vec2 Transform::GetScale() const {
    Vec2 scale = localScale;
    for (const SceneObject* above = GetObject()->GetParent(); above; above = above->GetParent()) {
        scale = scale * above->GetTransform()->localScale;
    }
    return scale;
}

const Affine& Transform::GetWorldMatrix() const {
    if (isMatrixOutdated) {
        const Affine local = Affine::From(localPosition, localRotation, localScale);
        const SceneObject* parent = GetObject()->GetParent();
        // Brings the matrices above up to date first, so a current matrix never lies below an
        // outdated one. MarkMoved relies on that.
        worldMatrix = parent ? parent->GetTransform()->GetWorldMatrix() * local : local;
        isMatrixOutdated = false;
    }
    return worldMatrix;
}

void Transform::SetWorldMatrix(const Affine& matrix) {
    const SceneObject* parent = GetObject()->GetParent();
    const Affine local = parent ? parent->GetTransform()->GetWorldMatrix().Inverse() * matrix : matrix;
    // As a length, scaleX is never negative. If the matrix mirrors, its determinant makes scaleY negative.
    const float scaleX = std::hypot(local.a, local.b);
    // For a = 0, b = 2, c = -3, d = 0, scaleX is 2, the determinant 6 and scaleY 3, with a
    // rotation of 90 degrees. A scaleX of 0 can't be a divisor and gives no direction, so the old
    // rotation then stays.
    const float scaleY = scaleX == 0 ? std::hypot(local.c, local.d) : local.Determinant() / scaleX;
    // If x was mirrored before, it stays so: both scales change their signs, and the rotation changes by half
    // a turn, which together gives the same matrix.
    const float sign = localScale.x < 0 ? -1.0f : 1.0f;
    SetLocalScale({scaleX * sign, scaleY * sign});
    if (scaleX != 0) SetLocalRotation(Degrees(std::atan2(local.b * sign, local.a * sign)));
    SetLocalPosition({local.tx, local.ty});
}

// Writes the fields without MarkMoved, so it calls no hooks and leaves isMatrixOutdated as it is.
void Transform::CopyPlacement(const Transform& other) {
    localPosition = other.localPosition;
    localRotation = other.localRotation;
    localScale = other.localScale;
}

void Transform::MarkMoved() {
    // This also means that further moves call no Moved hooks until the matrix has been read again.
    if (isMatrixOutdated) return; // everything below is then outdated, too
    isMatrixOutdated = true;
    const SceneObject& object = *GetObject();
    TreeChange change; // calls the hooks only when everything below is marked, too
    change.Notify(object, Hooks::Moved);
    for (const SceneObject* child : object.GetChildren()) child->GetTransform()->MarkMoved();
}
