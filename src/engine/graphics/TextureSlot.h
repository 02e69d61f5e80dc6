#pragma once

#include "engine/core/Math.h"

#include <memory>

class RenderTexture;

/// A slot in a shared texture, for a small picture that is drawn once and then shown for long. Pictures on
/// the same texture can be drawn in one call.
class TextureSlot {
public:
    /// Returns a free slot of at least this size in pixels; null if no texture is that large. The slot is
    /// free again once the last pointer to it is gone.
    static std::shared_ptr<const TextureSlot> Borrow(Vec2 pixels);

    ~TextureSlot();
    TextureSlot(const TextureSlot&) = delete;

    /// Whether the picture was lost because its window has closed.
    bool IsLost() const;
    /// The texture to draw into.
    const std::shared_ptr<RenderTexture>& GetTarget() const;
    /// The slot's area in that texture, in pixels from the lower left corner.
    const Rect& GetArea() const { return area; }
    /// The part of the texture that a picture of this size covers if it is drawn into the slot's
    /// lower left corner.
    Rect GetUv(Vec2 pixels) const;

private:
    struct Page;
    TextureSlot(std::shared_ptr<Page> page, std::size_t number);

    std::shared_ptr<Page> page;
    std::size_t number;
    Rect area;
};
