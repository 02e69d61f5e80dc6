#pragma once

#include "engine/core/Math.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Texture.h"

#include <cstdint>
#include <memory>
#include <optional>

enum class BlendMode : std::uint8_t { Normal, Additive, Multiply, Screen };

/// What a mesh does to the mask. A mask is opened by drawing its shape, cut where the texture is transparent,
/// and closed by drawing the same mesh again; in between, things of the next level show only inside it.
enum class MaskStep : std::uint8_t {
    None,
    Open,
    OpenHidden, ///< opens it without showing the shape itself
    Close,
};

/// Everything but the triangles that a draw needs. Neighbours with equal states become one draw call.
struct DrawState {
    std::shared_ptr<Texture> texture = {};         ///< none: the material's _MainTex, else white
    std::shared_ptr<const Material> material = {}; ///< none: "UI/Default"
    BlendMode blend = BlendMode::Normal;
    MaskStep mask = MaskStep::None;
    std::uint8_t maskLevel = 0; ///< how many masks are open around it
    std::uint8_t layer = 0;     ///< from 0 to 31, for cameras and passes that draw only some

    /// Cuts to an upright rectangle, in the space into which the mesh's transform leads.
    std::optional<Rect> clip = {};

    bool operator==(const DrawState&) const = default;
};
