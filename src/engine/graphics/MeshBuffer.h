#pragma once

#include "engine/graphics/DrawState.h"
#include "engine/graphics/MeshData.h"

#include <memory>
#include <span>
#include <vector>

/// Many meshes that stay on the graphics card between frames: a canvas keeps one with an item for each of its
/// graphics. Drawing it again costs a few calls, whatever it holds; changing an item costs that item.
///
/// Items of equal state are drawn together wherever nothing between them overlaps, so the texts of a list
/// take one call although they alternate with images.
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

    /// A new item without triangles. Numbers of removed items are used again.
    int Create();
    void Remove(int item);

    /// Copies the mesh, moved by `transform` and multiplied by `tint`. Cheapest when it has as many triangles
    /// as before and stays where it was.
    void SetMesh(int item, const MeshRange& mesh, const DrawState& state, const Affine& transform = {},
                 Color32 tint = {});
    /// Takes an item's triangles away until the next SetMesh.
    void Hide(int item);

    /// Which items are drawn, from back to front.
    void SetOrder(std::span<const int> items);

private:
    friend class Renderer;
    struct Content;
    std::unique_ptr<Content> content;
};
