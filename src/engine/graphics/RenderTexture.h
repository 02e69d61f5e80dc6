#pragma once

#include <memory>

class Texture;
struct Picture;

/// A texture that can be drawn into: a figure shown inside a screen, or a pass over the whole picture.
/// Borrowed ones come from a pool and return to it when their last holder lets go.
class RenderTexture {
public:
    static std::shared_ptr<RenderTexture> Borrow(int width, int height);

    ~RenderTexture();
    RenderTexture(const RenderTexture&) = delete;

    const std::shared_ptr<Texture>& GetTexture() const { return texture; }
    int GetWidth() const;
    int GetHeight() const;

    Picture Read() const;

private:
    friend class Renderer;
    RenderTexture(int width, int height);

    std::shared_ptr<Texture> texture;
    unsigned framebuffer = 0;
    unsigned stencil = 0;
    int context = 0;
};
