#pragma once

#include "engine/graphics/MeshData.h"
#include "engine/graphics/Sprite.h"

/// Ways to fill a rectangle with a sprite, for images on a canvas and sprites in the world. Each function
/// appends to the mesh. Rectangles are in design units.
namespace SpriteMesh {

/// Adds the whole sprite, stretched.
void AddSimple(MeshData& mesh, const Sprite& sprite, const Rect& area, Color32 color);

struct SliceOptions {
    bool fillCenter = true;
    float borderScale = 1; ///< enlarges borders and repeated parts by this factor
};

/// Adds the sprite so that its corners keep their size. Its edges are stretched lengthwise, and its middle in
/// both directions. Borders that don't fit all shrink by the same factor.
void AddSliced(MeshData& mesh, const Sprite& sprite, const Rect& area, Color32 color,
               SliceOptions options = {});

/// Like AddSliced, but repeats the edges and the middle at their original size, from the lower
/// left corner on.
void AddTiled(MeshData& mesh, const Sprite& sprite, const Rect& area, Color32 color,
              SliceOptions options = {});

enum class FillMethod : std::uint8_t { Horizontal, Vertical, Radial90, Radial180, Radial360 };

/// Where a fill begins: Horizontal at the left or right, Vertical at the bottom or top. Radial90 turns around
/// a corner, Radial180 around the middle of a side, and Radial360 around the centre, starting towards a side.
enum class FillOrigin : std::uint8_t {
    Left,
    Right,
    Bottom,
    Top,
    LowerLeft,
    UpperLeft,
    UpperRight,
    LowerRight
};

struct Fill {
    FillMethod method = FillMethod::Horizontal;
    FillOrigin origin = FillOrigin::Left;
    bool clockwise = true;
    float amount = 1; ///< from 0 to 1
};

/// Adds the part of the sprite that `fill` shows. Radial fills stretch the sprite; the others slice it.
void AddFilled(MeshData& mesh, const Sprite& sprite, const Rect& area, Color32 color, const Fill& fill);

/// Returns the largest rectangle with the sprite's aspect ratio inside `area`; `pivot` positions it if
/// there's space left.
Rect KeepAspect(const Sprite& sprite, const Rect& area, Vec2 pivot = {0.5f, 0.5f});

} // namespace SpriteMesh
