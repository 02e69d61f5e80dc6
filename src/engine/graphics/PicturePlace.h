#pragma once

#include "engine/core/Math.h"

#include <memory>

class RenderTexture;

/// Room for a small picture that is drawn once and then shown for long. Many share a texture, so that
/// whatever shows them is drawn at once.
class PicturePlace {
public:
    /// Of at least this size in pixels; none when that is more than a texture holds. It is free again when
    /// its last holder lets go.
    static std::shared_ptr<const PicturePlace> Borrow(Vec2 pixels);

    ~PicturePlace();
    PicturePlace(const PicturePlace&) = delete;

    /// Its window has gone, and the picture with it.
    bool IsLost() const;
    /// What to draw into.
    const std::shared_ptr<RenderTexture>& GetTarget() const;
    /// The place in it, in pixels from the lower left.
    const Rect& GetArea() const { return area; }
    /// The part of the texture that a picture of this size covers, drawn into the lower left of the place.
    Rect GetUv(Vec2 pixels) const;

private:
    struct Page;
    PicturePlace(std::shared_ptr<Page> page, std::size_t number);

    std::shared_ptr<Page> page;
    std::size_t number;
    Rect area;
};
