#pragma once

#include "engine/ui/Graphic.h"

class Texture;

/// A texture on a canvas that isn't a packaged sprite, for instance a picture from the web or a rendered one.
class RawImage : public Graphic {
public:
    const std::shared_ptr<Texture>& GetTexture() const { return texture; }
    void SetTexture(const std::shared_ptr<Texture>& value);
    /// The part of the texture that fills the rectangle, from (0, 0) at the upper left to (1, 1). A larger
    /// part repeats the texture if that was created with `repeat`.
    const Rect& GetUvRect() const { return uvRect; }
    void SetUvRect(const Rect& part);

protected:
    void Paint(Painter& painter) override;

private:
    std::shared_ptr<Texture> texture;
    Rect uvRect = {0, 0, 1, 1};
};
