#pragma once

#include "engine/core/Math.h"
#include "engine/graphics/Texture.h"

#include <memory>
#include <string>

/// The widths of a rectangle's borders on its four sides.
struct Border {
    float left = 0;
    float bottom = 0;
    float right = 0;
    float top = 0;

    constexpr bool IsEmpty() const { return left == 0 && bottom == 0 && right == 0 && top == 0; }
    constexpr Border operator*(float f) const { return {left * f, bottom * f, right * f, top * f}; }
    constexpr bool operator==(const Border&) const = default;
};

/// A named part of a texture. Shared, and never changed after its creation.
struct Sprite {
    std::string name;
    std::shared_ptr<Texture> texture;
    Rect rect;                 ///< in pixels from the texture's upper left corner
    Vec2 pivot = {0.5f, 0.5f}; ///< from the lower left corner, as a fraction of the size
    float pixelsPerUnit = 1;   ///< pixels per design unit, which equals a canvas unit
    Border border = {};        ///< in pixels; keeps its size when the sprite is stretched

    /// Design units per world unit, for all sprites.
    static constexpr float UnitsInWorld = 100;

    /// Returns a sprite that shows the whole texture.
    static std::shared_ptr<const Sprite> Whole(std::shared_ptr<Texture> texture);

    /// The size that the artist gave the sprite, in design units.
    Vec2 GetSize() const { return rect.Size() / pixelsPerUnit; }
    /// The same in world units.
    Vec2 GetWorldSize() const { return GetSize() / UnitsInWorld; }
    /// The sprite's part of the texture, from 0 to 1.
    Rect GetUv() const {
        const Vec2 size = texture->GetSize();
        return Rect::FromCorners(rect.Min() / size, rect.Max() / size);
    }
};
