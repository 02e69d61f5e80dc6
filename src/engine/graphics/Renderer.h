#pragma once

#include "engine/graphics/Camera.h"
#include "engine/graphics/DrawState.h"
#include "engine/graphics/MeshBuffer.h"
#include "engine/graphics/MeshData.h"

#include <memory>

class Window;

/// Draws what cameras see. Between Begin and End things are only noted down, back to front; End draws them,
/// with as few calls as their states allow, and runs the camera's passes.
class Renderer {
public:
    explicit Renderer(Window& window);
    ~Renderer();
    Renderer(const Renderer&) = delete;

    /// The camera must stay as it is until End.
    void Begin(const Camera& camera);
    void End();

    /// For what changes every frame: copies the triangles, moved by `transform` and multiplied by `tint`.
    void Draw(const MeshRange& mesh, const DrawState& state, const Affine& transform = {}, Color32 tint = {});
    /// For what mostly rests. The buffer must stay until End.
    void Draw(MeshBuffer& buffer, const Affine& transform = {});

    // For passes, while End runs them:

    /// The size in pixels of what the camera draws into.
    Vec2 GetTargetSize() const;
    /// Leads the following draws into a texture of that size; none leads back to the camera's own target.
    void SetTarget(const std::shared_ptr<RenderTexture>& target, const std::optional<Color>& clear = {});
    /// Draws what was noted on these layers once more, with `material` in place of their own if there is one.
    void DrawLayers(std::uint32_t layers, const std::shared_ptr<const Material>& material = {});
    /// The part of the target, in pixels, that the things on these layers may cover; of no size without any.
    Rect FindCovered(std::uint32_t layers) const;
    /// Draws a texture over the whole target, or over this part of it. Filling a screen is what costs most,
    /// so keep to what is covered.
    void Blit(const std::shared_ptr<Texture>& texture, const std::shared_ptr<const Material>& material = {},
              const std::optional<Rect>& part = {});

    struct Statistics {
        int calls = 0;
        int vertices = 0; ///< as many as the triangles name
    };
    /// What was drawn since the last call.
    Statistics TakeStatistics();

private:
    struct Device;
    std::unique_ptr<Device> device;
};
