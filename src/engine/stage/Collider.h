#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

#include <vector>

class Drawable;
class SceneCamera;

/// The shape by which a pointer finds a thing of the world. Its object gets the pointer's events where no
/// canvas and no other thing is in the way.
class Collider : public Component {
public:
    enum class Shape { Box, Circle, Capsule };

    Shape shape = Shape::Box;
    /// In units of the object. A circle is as wide as its width; a capsule is round at its two short ends.
    Vec2 size = {1, 1};
    Vec2 offset;

    bool Contains(Vec2 world) const;
    /// What shows the thing: drawn by its own object, below it or around it. None when it can't be seen.
    const Drawable* GetPicture() const;

    /// The colliders under a point of the screen as the main camera sees them, or another: what is drawn in
    /// front comes first.
    static std::vector<Collider*> HitAll(Vec2 pixel, const SceneCamera* camera = nullptr);
    /// The foremost, or none.
    static Collider* Hit(Vec2 pixel, const SceneCamera* camera = nullptr);

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};
