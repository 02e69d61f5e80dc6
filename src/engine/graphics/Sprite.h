#pragma once

#include "engine/core/Math.h"
#include "engine/graphics/Texture.h"

#include <memory>
#include <string>

/// Widths along the four edges of a rectangle.
struct Border {
    float left = 0;
    float bottom = 0;
    float right = 0;
    float top = 0;

    constexpr bool IsEmpty() const { return left == 0 && bottom == 0 && right == 0 && top == 0; }
    constexpr Border operator*(float f) const { return {left * f, bottom * f, right * f, top * f}; }
    constexpr bool operator==(const Border&) const = default;
};

/// A part of a texture under a name. Shared and never changed once made.
struct Sprite {
    std::string name;
    std::shared_ptr<Texture> texture;
    Rect rect;                 ///< in pixels from the texture's upper left
    Vec2 pivot = {0.5f, 0.5f}; ///< from its lower left, as a share of its size
    float pixelsPerUnit = 1;   ///< pixels in a design unit, which is one of a canvas
    Border border = {};        ///< in pixels: what keeps its size when the sprite is stretched

    /// How many design units are one of the world, for every picture.
    static constexpr float UnitsInWorld = 100;

    /// A sprite that is the whole texture.
    static std::shared_ptr<const Sprite> Whole(std::shared_ptr<Texture> texture);

    /// The size in design units at which it was drawn.
    Vec2 GetSize() const { return rect.Size() / pixelsPerUnit; }
    /// The same in units of the world.
    Vec2 GetWorldSize() const { return GetSize() / UnitsInWorld; }
    /// Its place in the texture, from 0 to 1.
    Rect GetUv() const {
        const Vec2 size = texture->GetSize();
        return Rect::FromCorners(rect.Min() / size, rect.Max() / size);
    }
};
