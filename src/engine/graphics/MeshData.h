#pragma once

#include "engine/core/Math.h"

#include <cstdint>
#include <span>
#include <vector>

/// A colour in four bytes, not premultiplied.
struct Color32 {
    std::uint8_t r = 255;
    std::uint8_t g = 255;
    std::uint8_t b = 255;
    std::uint8_t a = 255;

    constexpr Color32() = default;
    constexpr Color32(std::uint8_t r, std::uint8_t g, std::uint8_t b, std::uint8_t a = 255)
        : r(r)
        , g(g)
        , b(b)
        , a(a) {}
    constexpr Color32(const Color& c)
        : Color32(Byte(c.r), Byte(c.g), Byte(c.b), Byte(c.a)) {}

    constexpr Color32 operator*(const Color32& o) const {
        return {Times(r, o.r), Times(g, o.g), Times(b, o.b), Times(a, o.a)};
    }
    constexpr bool operator==(const Color32&) const = default;

private:
    static constexpr std::uint8_t Byte(float part) {
        return part > 0 ? std::uint8_t(std::min(part, 1.f) * 255 + 0.5f) : 0;
    }
    static constexpr std::uint8_t Times(unsigned x, unsigned y) { return std::uint8_t((x * y + 127) / 255); }
};

struct Vertex {
    Vec2 position;
    Vec2 uv; ///< (0, 0) is the texture's upper left corner
    Color32 color;
};

/// The smallest rectangle around all vertices; empty if there are none.
Rect FindBounds(std::span<const Vertex> vertices);

/// Triangles in memory. Code that fills a mesh in every frame should keep and clear it, to avoid allocations.
struct MeshData {
    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> indices; ///< three per triangle, in either winding order

    void Clear() {
        vertices.clear();
        indices.clear();
    }
    bool IsEmpty() const { return indices.empty(); }

    /// Adds an axis-aligned rectangle. `uv` is its part of the texture, with the upper left corner first.
    void AddQuad(const Rect& area, const Rect& uv, Color32 color);
    /// Adds a quad with these corners, given in order around it.
    void AddQuad(const Vertex& a, const Vertex& b, const Vertex& c, const Vertex& d);

    Rect GetBounds() const { return FindBounds(vertices); }
    /// Whether any of the triangles covers the point.
    bool Contains(Vec2 point) const;
};

/// A range of a mesh's triangles. A whole mesh converts to one implicitly.
struct MeshRange {
    MeshRange(const MeshData& mesh)
        : MeshRange(mesh, 0, mesh.indices.size()) {}
    MeshRange(const MeshData& mesh, std::size_t firstIndex, std::size_t indexCount)
        : mesh(mesh)
        , firstIndex(firstIndex)
        , indexCount(indexCount) {}

    const MeshData& mesh;
    std::size_t firstIndex;
    std::size_t indexCount;
};
