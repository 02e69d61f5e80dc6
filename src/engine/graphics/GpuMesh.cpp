/*
 * Keeps triangles in OpenGL buffers and prepares the vertices that go there. Setting vertices or
 * indices first creates the buffers if the current context has none, then refills one as a whole,
 * while Update overwrites part of the vertices in place. The stored context number tells whether
 * the buffer names are still valid. FindVertices and CopyVertices work in ordinary memory and call
 * no OpenGL.
 */
#include "engine/graphics/GpuMesh.h"

#include "engine/graphics/GraphicsContext.h"

#include <GLES3/gl3.h>

#include <cstddef>

namespace {

/// Fills a buffer, and enlarges it if the data doesn't fit.
void Fill(GLenum target, std::size_t bytes, std::size_t& capacity, const void* data) {
    // Reserves half as much again: 1000 bytes give a capacity of 1500, which a later fill of 1400
    // bytes keeps.
    if (bytes > capacity) capacity = bytes + bytes / 2;
    // Allocates new memory each time, because the GPU may still be reading the old content.
    glBufferData(target, GLsizeiptr(capacity), nullptr, GL_DYNAMIC_DRAW);
    glBufferSubData(target, 0, GLsizeiptr(bytes), data);
}

} // namespace

GpuMesh::~GpuMesh() {
    // Names from an earlier context may belong to other objects by now, and deleting them would
    // destroy those.
    if (!array || context != GraphicsContext::Current()) return;
    const GLuint buffers[] = {vertexBuffer, indexBuffer};
    glDeleteBuffers(2, buffers);
    glDeleteVertexArrays(1, &array);
}

bool GpuMesh::IsUploaded() const {
    return array && context == GraphicsContext::Current();
}

void GpuMesh::EnsureBuffers() {
    if (IsUploaded()) return;
    context = GraphicsContext::Current();
    vertexCapacity = 0;
    indexCapacity = 0;
    glGenVertexArrays(1, &array);
    glGenBuffers(1, &vertexBuffer);
    glGenBuffers(1, &indexBuffer);
    // Bound before the rest, because the vertex array records the index buffer and the attribute
    // layout that follow.
    glBindVertexArray(array);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);

    const auto at = [](std::size_t offset) { return reinterpret_cast<const void*>(offset); };
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, position)));
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, uv)));
    // GL_TRUE scales the bytes, so 255 reaches the shader as 1.
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), at(offsetof(Vertex, color)));
    for (const GLuint attribute : {0, 1, 2}) glEnableVertexAttribArray(attribute);
}

void GpuMesh::Bind() {
    EnsureBuffers();
    glBindVertexArray(array);
}

void GpuMesh::SetVertices(std::span<const Vertex> vertices) {
    EnsureBuffers();
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    Fill(GL_ARRAY_BUFFER, vertices.size_bytes(), vertexCapacity, vertices.data());
}

void GpuMesh::SetIndices(std::span<const std::uint32_t> indices) {
    Bind(); // the vertex array stores which index buffer is bound
    Fill(GL_ELEMENT_ARRAY_BUFFER, indices.size_bytes(), indexCapacity, indices.data());
}

// Creates and enlarges nothing, so SetVertices must have run in this context, and the range must
// fit within its capacity.
void GpuMesh::Update(std::size_t first, std::span<const Vertex> vertices) {
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    glBufferSubData(GL_ARRAY_BUFFER, GLintptr(first * sizeof(Vertex)), GLsizeiptr(vertices.size_bytes()),
                    vertices.data());
}

std::span<const Vertex> FindVertices(const MeshRange& range) {
    if (!range.indexCount) return {};
    if (range.indexCount == range.mesh.indices.size()) return range.mesh.vertices;
    const auto begin = range.mesh.indices.begin() + std::ptrdiff_t(range.firstIndex);
    const auto [low, high] = std::minmax_element(begin, begin + std::ptrdiff_t(range.indexCount));
    // Indices 4, 5, 6, 6, 7, 4 have the lowest 4 and the highest 7, which gives 4 vertices. The
    // span points into the mesh and must not outlive its vertices.
    return std::span(range.mesh.vertices).subspan(*low, *high - *low + 1);
}

void CopyVertices(std::span<const Vertex> vertices, const Affine& transform, Color32 tint, Vertex* to) {
    const bool tinted = tint != Color32();
    for (std::size_t i = 0; i < vertices.size(); ++i) {
        const Vertex& from = vertices[i];
        to[i] = {.position = transform * from.position,
                 .uv = from.uv,
                 .color = tinted ? from.color * tint : from.color};
    }
}
