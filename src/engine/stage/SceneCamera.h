#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"
#include "engine/graphics/Camera.h"

#include <optional>
#include <string>
#include <vector>

/// A camera that shows a part of the world. Its object positions it. If there are several, they draw over one
/// another in the order of `depth`.
class SceneCamera : public Component {
public:
    /// Half the height of the visible area, in world units.
    float halfHeight = 5;
    int depth = 0;
    /// Fills the target before the camera draws. Without a background, the camera draws over what is there
    /// already. Only the first camera without a background fills the screen with black.
    std::optional<Color> background;
    /// Names of the layers that the camera sees; empty for all.
    std::vector<std::string> layers;

    std::shared_ptr<RenderTexture> target;
    std::vector<std::shared_ptr<RenderPass>> passes;

    Vec2 WorldToScreen(Vec2 world) const { return GetView() * world; }
    Vec2 ScreenToWorld(Vec2 pixel) const { return GetView().Inverse() * pixel; }
    /// Transforms the world to the pixels of the camera's target.
    Affine GetView() const;
    /// The visible part of the world.
    Rect GetWorldRect() const;

    Camera ToCamera() const;

    /// The camera that has been enabled for longest, or null.
    static SceneCamera* GetMain();

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};
