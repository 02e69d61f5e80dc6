#pragma once

#include "engine/core/Math.h"
#include "engine/graphics/RenderTexture.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

class RenderPass;

/// What to draw, from where, and into which target.
struct Camera {
    /// Transforms world coordinates to pixels of the target, whose origin is the lower left corner. The
    /// default suits an overlay canvas.
    Affine view = {};
    /// If set, only this part of the target is drawn into, in pixels.
    std::optional<Rect> viewport = {};
    /// Null for the window.
    std::shared_ptr<RenderTexture> target = {};
    std::optional<Color> clear = {};
    /// One bit for each layer that the camera sees.
    std::uint32_t layers = ~0u;
    /// Run in each frame of this camera, in the order of their events.
    std::vector<std::shared_ptr<RenderPass>> passes = {};

    /// Returns the view that shows `height` units of the world around `center` on a target of `pixels`.
    static Affine LookAt(Vec2 center, float height, Vec2 pixels) {
        const float scale = pixels.y / height;
        return {scale, 0, 0, scale, pixels.x / 2 - center.x * scale, pixels.y / 2 - center.y * scale};
    }
};
