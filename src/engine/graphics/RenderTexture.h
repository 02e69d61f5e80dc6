#pragma once

#include <memory>

class Texture;
struct Picture;

/// A texture that can be drawn into: for a figure inside a screen, or for a render pass. Textures are
/// borrowed from a pool and return to it once the last pointer to them is gone.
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
