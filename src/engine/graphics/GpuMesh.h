#pragma once

#include "engine/graphics/DrawState.h"
#include "engine/graphics/MeshData.h"

#include <span>

/// Triangles in the GPU's memory.
class GpuMesh {
public:
    GpuMesh() = default;
    ~GpuMesh();
    GpuMesh(const GpuMesh&) = delete;

    /// Returns false if the triangles haven't been uploaded since the current window was opened, or
    /// if there's no window.
    bool IsUploaded() const;

    void SetVertices(std::span<const Vertex> vertices);
    void SetIndices(std::span<const std::uint32_t> indices);
    /// Replaces some of the vertices.
    void Update(std::size_t first, std::span<const Vertex> vertices);
    void Bind();

private:
    void EnsureBuffers();

    unsigned array = 0;
    unsigned vertexBuffer = 0;
    unsigned indexBuffer = 0;
    std::size_t vertexCapacity = 0;
    std::size_t indexCapacity = 0;
    int context = 0;
};

/// Triangles that are drawn in one call.
struct DrawBatch {
    DrawState state;
    std::uint32_t firstIndex = 0;
    std::uint32_t indexCount = 0;
};

/// Returns the vertices that a range of triangles uses, from the first to the last.
std::span<const Vertex> FindVertices(const MeshRange& range);

void CopyVertices(std::span<const Vertex> vertices, const Affine& transform, Color32 tint, Vertex* to);
