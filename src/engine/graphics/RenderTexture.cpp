/*
 * Provides textures that can be drawn into, each with a framebuffer and a depth and stencil
 * buffer. Borrow prefers an unused one of exactly the right size from a pool and creates one
 * otherwise. The shared pointer's deleter puts the texture back instead of destroying it. Each
 * remembers the graphics context it was made in, since its GL names mean nothing in another.
 */
#include "engine/graphics/RenderTexture.h"

#include "engine/core/Log.h"
#include "engine/graphics/GraphicsContext.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Texture.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <vector>

namespace {

/// How many unused textures are kept to be borrowed again. More are rarely needed for long.
constexpr std::size_t PoolSize = 4;

std::vector<std::unique_ptr<RenderTexture>>& Pool() {
    static std::vector<std::unique_ptr<RenderTexture>> pool;
    return pool;
}

void Return(RenderTexture* texture) {
    auto& pool = Pool();
    // Returned textures are appended, so the first has been unused for longest. Erasing it
    // destroys it.
    if (pool.size() == PoolSize) pool.erase(pool.begin());
    pool.emplace_back(texture);
}

} // namespace

std::shared_ptr<RenderTexture> RenderTexture::Borrow(int width, int height) {
    // Clamped before the search, so that sizes are compared as they would be created. Callers may
    // get another size than they asked for.
    width = std::clamp(width, 1, 4096);
    height = std::clamp(height, 1, 4096);
    auto& pool = Pool(); // `Return` puts textures there when they are no longer used
    // Textures of an earlier context can't be drawn into any more. Their destructor then leaves
    // the GL names alone.
    std::erase_if(pool, [](const auto& free) { return free->context != GraphicsContext::Current(); });
    const auto found = std::find_if(pool.begin(), pool.end(), [&](const auto& free) {
        return free->GetWidth() == width && free->GetHeight() == height;
    });
    if (found == pool.end()) return {new RenderTexture(width, height), Return};
    // Takes ownership out of the pool before the empty entry is erased; otherwise, erasing would
    // destroy the texture.
    RenderTexture* texture = found->release();
    pool.erase(found);
    return {texture, Return};
}

RenderTexture::RenderTexture(int width, int height)
    : texture(Texture::Create(width, height, {}))
    , context(GraphicsContext::Current()) {
    // Without a context, the object still has a size, but no framebuffer.
    if (!context) return;
    texture->Reserve();
    glGenFramebuffers(1, &framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture->id, 0);
    glGenRenderbuffers(1, &stencil);
    glBindRenderbuffer(GL_RENDERBUFFER, stencil);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width, height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, stencil);
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE) {
        Log::Error("Can't draw into a texture of {}x{}", width, height);
    }
    // glClear obeys the scissor rectangle and the colour mask, so both are reset to reach every
    // pixel. This happens only on creation: a texture from the pool still has its old content when
    // borrowed. The new framebuffer stays bound.
    glDisable(GL_SCISSOR_TEST);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
}

RenderTexture::~RenderTexture() {
    // In another context, the same numbers could belong to other objects.
    if (!context || context != GraphicsContext::Current()) return;
    glDeleteFramebuffers(1, &framebuffer);
    glDeleteRenderbuffers(1, &stencil);
}

int RenderTexture::GetWidth() const {
    return texture->GetWidth();
}
int RenderTexture::GetHeight() const {
    return texture->GetHeight();
}

Picture RenderTexture::Read() const {
    Picture picture(GetWidth(), GetHeight());
    // The picture is still transparent black here, which is what callers get if the context has
    // gone.
    if (!context || context != GraphicsContext::Current()) return picture;
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glReadPixels(0, 0, picture.width, picture.height, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
    // The colours were multiplied by their alpha, which is undone here.
    for (std::size_t i = 0; i < picture.pixels.size(); i += 4) {
        std::uint8_t* p = &picture.pixels[i];
        // Alpha 0 would divide by zero, and alpha 255 changes nothing.
        if (p[3] == 0 || p[3] == 255) continue;
        // With alpha 128, a stored 64 becomes 64 * 255 / 128 = 127. The limit matters where a
        // colour exceeds its alpha: 200 with alpha 100 would give 510, which doesn't fit a byte.
        for (int part = 0; part < 3; ++part) p[part] = std::uint8_t(std::min(255, p[part] * 255 / p[3]));
    }
    return picture;
}
