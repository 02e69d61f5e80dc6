#pragma once

#include "engine/ui/Graphic.h"

class Texture;

/// A picture on a canvas that is no sprite of ours, such as one from the web or one that was drawn at run
/// time.
class RawImage : public Graphic {
public:
    const std::shared_ptr<Texture>& GetTexture() const { return texture; }
    void SetTexture(const std::shared_ptr<Texture>& value);
    /// The part of the texture that fills the rectangle, from (0, 0) at its upper left to (1, 1). More than
    /// all of it repeats a texture that was made for that.
    const Rect& GetUvRect() const { return uvRect; }
    void SetUvRect(const Rect& part);

protected:
    void Paint(Painter& painter) override;

private:
    std::shared_ptr<Texture> texture;
    Rect uvRect = {0, 0, 1, 1};
};
