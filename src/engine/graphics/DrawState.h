#pragma once

#include "engine/core/Math.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Texture.h"

#include <cstdint>
#include <memory>
#include <optional>

enum class BlendMode : std::uint8_t { Normal, Additive, Multiply, Screen };

/// How a mesh changes the mask. Drawing a shape with Open starts a mask. Until the same mesh is drawn
/// with Close, meshes of the next mask level are only visible inside the shape, and only where its
/// texture isn't transparent.
enum class MaskStep : std::uint8_t {
    None,
    Open,
    OpenHidden, ///< opens a mask without showing the shape
    Close,
};

/// Everything that a draw call needs besides the triangles. Successive meshes with equal states are
/// drawn in one call.
struct DrawState {
    std::shared_ptr<Texture> texture = {};         ///< null: the material's _MainTex, or else white
    std::shared_ptr<const Material> material = {}; ///< null: "UI/Default"
    BlendMode blend = BlendMode::Normal;
    MaskStep mask = MaskStep::None;
    std::uint8_t maskLevel = 0; ///< number of masks that are open around it
    std::uint8_t layer = 0;     ///< from 0 to 31, for cameras and passes that draw only some layers

    /// Clips to an axis-aligned rectangle, in the space that the mesh's transform maps to.
    std::optional<Rect> clip = {};

    bool operator==(const DrawState&) const = default;
};
