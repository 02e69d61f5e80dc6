#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

#include <vector>

class Drawable;
class SceneCamera;

/// The shape by which the pointer hits an object in the world. The object gets pointer events where no canvas
/// or other object covers it.
class Collider : public Component {
public:
    enum class Shape { Box, Circle, Capsule };

    Shape shape = Shape::Box;
    /// In the object's own units. A circle only uses the width; a capsule is round at its two short sides.
    Vec2 size = {1, 1};
    Vec2 offset;

    bool Contains(Vec2 world) const;
    /// The component that makes the object visible: on the object itself, a descendant or an ancestor. Null
    /// if there is none or if it is an overlay.
    const Drawable* GetPicture() const;

    /// Returns the colliders at a pixel of the screen, frontmost first, as seen by `camera` or else by
    /// the main camera.
    static std::vector<Collider*> HitAll(Vec2 pixel, const SceneCamera* camera = nullptr);
    /// Returns the frontmost collider at the pixel, or null.
    static Collider* Hit(Vec2 pixel, const SceneCamera* camera = nullptr);

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};
