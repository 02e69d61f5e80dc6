#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"
#include "engine/graphics/Camera.h"

#include <optional>
#include <string>
#include <vector>

/// The eye through which a part of the world is seen. Placed by its object; several draw over one another in
/// the order of their depths.
class SceneCamera : public Component {
public:
    /// Half the height of what is seen, in units of the world.
    float halfHeight = 5;
    int depth = 0;
    /// Filled with this before it draws; an empty text leaves what other cameras drew.
    std::optional<Color> background;
    /// Names of the layers it sees, all without any.
    std::vector<std::string> layers;

    std::shared_ptr<RenderTexture> target;
    std::vector<std::shared_ptr<RenderPass>> passes;

    Vec2 WorldToScreen(Vec2 world) const { return GetView() * world; }
    Vec2 ScreenToWorld(Vec2 pixel) const { return GetView().Inverse() * pixel; }
    /// From the world to the pixels of what it draws into.
    Affine GetView() const;
    /// The part of the world that is seen.
    Rect GetWorldRect() const;

    Camera ToCamera() const;

    /// The first that is switched on; none without any.
    static SceneCamera* GetMain();

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};
