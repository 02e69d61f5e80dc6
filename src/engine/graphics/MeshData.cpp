/*
 * Builds quads as pairs of triangles, finds the rectangle around vertices and tests whether
 * triangles cover a point. Both ways of adding a quad end in the one with four corners, which
 * appends to whatever the mesh already holds.
 */
#include "engine/graphics/MeshData.h"

Rect FindBounds(std::span<const Vertex> vertices) {
    if (vertices.empty()) return {};
    // Starts from a real vertex, since starting from zero would always include the origin.
    Vec2 low = vertices.front().position, high = low;
    for (const Vertex& vertex : vertices) {
        low = {std::min(low.x, vertex.position.x), std::min(low.y, vertex.position.y)};
        high = {std::max(high.x, vertex.position.x), std::max(high.y, vertex.position.y)};
    }
    return Rect::FromCorners(low, high);
}

void MeshData::AddQuad(const Vertex& a, const Vertex& b, const Vertex& c, const Vertex& d) {
    // Taken before the insertion, because indices count from the mesh's first vertex. With 4
    // vertices present, the new indices are 4, 5, 6 and 4, 6, 7.
    const auto first = std::uint32_t(vertices.size());
    vertices.insert(vertices.end(), {a, b, c, d});
    indices.insert(indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
}

void MeshData::AddQuad(const Rect& area, const Rect& uv, Color32 color) {
    const Vec2 low = area.Min(), high = area.Max(), upperLeft = uv.Min(), lowerRight = uv.Max();
    // Positions grow upwards but uv grows downwards, so the lower corners get the larger uv.y.
    AddQuad({low, {upperLeft.x, lowerRight.y}, color}, {{low.x, high.y}, upperLeft, color},
            {high, {lowerRight.x, upperLeft.y}, color}, {{high.x, low.y}, lowerRight, color});
}

bool MeshData::Contains(Vec2 point) const {
    for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
        const Vec2 corners[] = {vertices[indices[i]].position, vertices[indices[i + 1]].position,
                                vertices[indices[i + 2]].position};
        // A point inside the triangle is on the same side of all three edges.
        bool isLeftOfOne = false;
        bool isRightOfOne = false;
        for (int k = 0; k < 3; ++k) {
            const Vec2 edge = corners[(k + 1) % 3] - corners[k];
            const Vec2 way = point - corners[k];
            const float side = edge.x * way.y - edge.y * way.x;
            if (side > 0) isLeftOfOne = true;
            if (side < 0) isRightOfOne = true;
        }
        // A point on an edge gives 0 there and still counts as inside. A triangle without area
        // covers nothing.
        if (isLeftOfOne != isRightOfOne) return true;
    }
    return false;
}
