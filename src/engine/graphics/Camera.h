#pragma once

#include "engine/core/Math.h"
#include "engine/graphics/RenderTexture.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

class RenderPass;

/// From where a picture is drawn, what of it and into what.
struct Camera {
    /// From the world to pixels, counted from the target's lower left. As it is, it suits an overlay canvas.
    Affine view = {};
    /// Draws only into this part of the target, in pixels; without it into all.
    std::optional<Rect> viewport = {};
    /// None: the window.
    std::shared_ptr<RenderTexture> target = {};
    std::optional<Color> clear = {};
    /// A bit for each layer that it sees.
    std::uint32_t layers = ~0u;
    /// Run with each frame of this camera, ordered by their events.
    std::vector<std::shared_ptr<RenderPass>> passes = {};

    /// The view that shows `height` units of the world around `center` in a picture of `pixels`.
    static Affine LookAt(Vec2 center, float height, Vec2 pixels) {
        const float scale = pixels.y / height;
        return {scale, 0, 0, scale, pixels.x / 2 - center.x * scale, pixels.y / 2 - center.y * scale};
    }
};
