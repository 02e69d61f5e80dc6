#pragma once

#include "engine/graphics/Camera.h"
#include "engine/graphics/DrawState.h"
#include "engine/graphics/MeshBuffer.h"
#include "engine/graphics/MeshData.h"

#include <memory>

class Window;

/// Draws what cameras see. Between Begin and End, draws are only recorded, from back to front. End executes
/// them in as few calls as their states allow, and runs the camera's passes.
class Renderer {
public:
    explicit Renderer(Window& window);
    ~Renderer();
    Renderer(const Renderer&) = delete;

    /// The camera must exist and stay unchanged until End.
    void Begin(const Camera& camera);
    void End();

    /// For meshes that change in every frame: copies the triangles, transformed by `transform` and
    /// multiplied by `tint`.
    void Draw(const MeshRange& mesh, const DrawState& state, const Affine& transform = {}, Color32 tint = {});
    /// For meshes that rarely change. The buffer must exist until End.
    void Draw(MeshBuffer& buffer, const Affine& transform = {});

    // For passes, while End runs them:

    /// The size of the camera's target, in pixels.
    Vec2 GetTargetSize() const;
    /// Redirects the following draws to a texture of the same size as the camera's target. Null returns
    /// to the camera's target.
    void SetTarget(const std::shared_ptr<RenderTexture>& target, const std::optional<Color>& clear = {});
    /// Draws everything recorded on these layers again, with `material` instead of the original materials
    /// if it is set.
    void DrawLayers(std::uint32_t layers, const std::shared_ptr<const Material>& material = {});
    /// The part of the target, in pixels, that these layers may cover; empty if there's nothing on them.
    Rect FindCoveredArea(std::uint32_t layers) const;
    /// Draws a texture over the whole target, or only over `part` of it. Filling a whole screen is expensive,
    /// so limit it to what is covered.
    void Blit(const std::shared_ptr<Texture>& texture, const std::shared_ptr<const Material>& material = {},
              const std::optional<Rect>& part = {});

    struct Statistics {
        int calls = 0;
        int vertices = 0; ///< one per index, so shared vertices count several times
    };
    /// Returns the statistics since the last call.
    Statistics TakeStatistics();

private:
    struct Device;
    std::unique_ptr<Device> device;
};
