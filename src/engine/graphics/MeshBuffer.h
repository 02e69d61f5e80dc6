#pragma once

#include "engine/graphics/DrawState.h"
#include "engine/graphics/MeshData.h"

#include <memory>
#include <span>
#include <vector>

/// Many meshes that stay on the GPU between frames: a canvas keeps one buffer, with an item for each of its
/// graphics. Drawing a buffer again takes a few calls, however much it holds. Changing an item usually
/// uploads only that item.
///
/// Items with equal states are drawn in one call, unless something between them overlaps. The texts of a list
/// therefore take one call, although they alternate with images.
///
///     const int item = buffer.Create();
///     buffer.SetMesh(item, mesh, state, toCanvas, tint);   // whenever the graphic changed
///     buffer.SetOrder(items);                              // whenever the order changed, back to front
///     renderer.Draw(buffer, canvasToPixels);               // every frame
class MeshBuffer {
public:
    MeshBuffer();
    ~MeshBuffer();
    MeshBuffer(const MeshBuffer&) = delete;

    /// Creates an item without triangles. The numbers of removed items are reused.
    int Create();
    void Remove(int item);

    /// Copies the mesh, transformed by `transform` and multiplied by `tint`. This is cheapest if the mesh has
    /// as many triangles as before and doesn't move.
    void SetMesh(int item, const MeshRange& mesh, const DrawState& state, const Affine& transform = {},
                 Color32 tint = {});
    /// Hides an item until the next SetMesh.
    void Hide(int item);

    /// Sets which items are drawn, from back to front.
    void SetOrder(std::span<const int> items);

private:
    friend class Renderer;
    struct Content;
    std::unique_ptr<Content> content;
};
