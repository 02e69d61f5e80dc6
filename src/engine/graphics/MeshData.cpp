#include "engine/graphics/MeshData.h"

void MeshData::AddQuad(const Vertex& a, const Vertex& b, const Vertex& c, const Vertex& d) {
    const auto first = std::uint32_t(vertices.size());
    vertices.insert(vertices.end(), {a, b, c, d});
    indices.insert(indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
}

void MeshData::AddQuad(const Rect& area, const Rect& uv, Color32 color) {
    const Vec2 low = area.Min(), high = area.Max(), upperLeft = uv.Min(), lowerRight = uv.Max();
    AddQuad({low, {upperLeft.x, lowerRight.y}, color}, {{low.x, high.y}, upperLeft, color},
            {high, {lowerRight.x, upperLeft.y}, color}, {{high.x, low.y}, lowerRight, color});
}

Rect MeshData::GetBounds() const {
    if (vertices.empty()) return {};
    Vec2 low = vertices.front().position, high = low;
    for (const Vertex& vertex : vertices) {
        low = {std::min(low.x, vertex.position.x), std::min(low.y, vertex.position.y)};
        high = {std::max(high.x, vertex.position.x), std::max(high.y, vertex.position.y)};
    }
    return Rect::FromCorners(low, high);
}
