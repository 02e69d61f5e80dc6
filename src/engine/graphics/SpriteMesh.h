#pragma once

#include "engine/graphics/MeshData.h"
#include "engine/graphics/Sprite.h"

/// The ways to fill a rectangle with a sprite, for images on a canvas and sprites in the world. Each appends
/// to the mesh. Rectangles are in design units.
namespace SpriteMesh {

/// The whole sprite, stretched.
void AddSimple(MeshData& mesh, const Sprite& sprite, const Rect& area, Color32 color);

struct SliceOptions {
    bool fillCenter = true;
    float borderScale = 1; ///< how much larger than drawn borders and repeated parts become
};

/// Corners keep their size, edges are stretched along themselves, the middle both ways. Borders that don't
/// fit shrink together.
void AddSliced(MeshData& mesh, const Sprite& sprite, const Rect& area, Color32 color,
               SliceOptions options = {});

/// As sliced, but edges and middle are repeated in the size at which they were drawn, from the lower left on.
void AddTiled(MeshData& mesh, const Sprite& sprite, const Rect& area, Color32 color,
              SliceOptions options = {});

enum class FillMethod : std::uint8_t { Horizontal, Vertical, Radial90, Radial180, Radial360 };

/// Where a fill begins: Horizontal at the left or right, Vertical at the bottom or top, Radial90 turns about
/// a corner, Radial180 about the middle of a side, Radial360 about the centre, starting towards a side.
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

/// The part that `fill` leaves of the sliced sprite, or of the stretched one where the fill turns.
void AddFilled(MeshData& mesh, const Sprite& sprite, const Rect& area, Color32 color, const Fill& fill);

/// The largest rectangle of the sprite's own shape inside `area`; `pivot` says where the spare room goes.
Rect KeepAspect(const Sprite& sprite, const Rect& area, Vec2 pivot = {0.5f, 0.5f});

} // namespace SpriteMesh
