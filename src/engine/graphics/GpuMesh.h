#pragma once

#include "engine/graphics/DrawState.h"
#include "engine/graphics/MeshData.h"

#include <span>

/// Triangles in the graphics card's memory.
class GpuMesh {
public:
    GpuMesh() = default;
    ~GpuMesh();
    GpuMesh(const GpuMesh&) = delete;

    /// False when there is no window, or a new one that knows nothing of these triangles yet.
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

/// Triangles that one call draws.
struct DrawBatch {
    DrawState state;
    std::uint32_t firstIndex = 0;
    std::uint32_t indexCount = 0;
};

/// The run of vertices that a range of triangles uses.
std::span<const Vertex> FindVertices(const MeshRange& range);

void CopyVertices(std::span<const Vertex> vertices, const Affine& transform, Color32 tint, Vertex* to);
