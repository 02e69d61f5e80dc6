/*
 * Draws a rounded rectangle as a ring of quads between an outer and an inner rim. Set stores the
 * measures and marks the graphic as changed; Paint builds both rims with MakeRim and joins points
 * of equal index, so both rims need the same number of points.
 */
#include "ui/template/RoundedShape.h"

#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"

#include <algorithm>
#include <cmath>
#include <numbers>

REFLECT(RoundedShape, Graphic) {}

void RoundedShape::Set(float radius, float outline) {
    cornerRadius = radius;
    outlineWidth = outline;
    MarkChanged();
}

/// Returns the points of a rounded rectangle's outline. Their number is the same for every radius.
static std::vector<Vec2> MakeRim(const Rect& area, float radius) {
    constexpr int steps = 8; // per corner
    // Keeps opposite corners from overlapping: in an area of 100 by 40, a radius of 50 becomes 20.
    // An inner radius below 0, from an outline wider than the corner radius, becomes 0. The area
    // must not be negative, or the limits would be reversed.
    radius = std::clamp(radius, 0.0f, std::min(area.width, area.height) / 2);
    const Vec2 middles[] = {{area.Max().x - radius, area.Max().y - radius},
                            {area.x + radius, area.Max().y - radius},
                            {area.x + radius, area.y + radius},
                            {area.Max().x - radius, area.y + radius}};
    std::vector<Vec2> rim;
    for (int i = 0; i < 4; ++i) {
        // Both ends of the arc are included, so a corner has 9 points and the rim 36.
        for (int step = 0; step <= steps; ++step) {
            const float quarterTurns = static_cast<float>(i) + static_cast<float>(step) / steps;
            const float angle = quarterTurns * std::numbers::pi_v<float> / 2;
            rim.push_back(middles[i] + Vec2(std::cos(angle), std::sin(angle)) * radius);
        }
    }
    return rim;
}

void RoundedShape::Paint(Painter& painter) {
    const Rect area = GetRectTransform()->GetRect();
    if (area.width <= 0 || area.height <= 0) return;
    MeshData& mesh = painter.Add(nullptr); // no texture
    const std::vector<Vec2> outer = MakeRim(area, cornerRadius);
    const Rect hole{area.x + outlineWidth, area.y + outlineWidth, area.width - 2 * outlineWidth,
                    area.height - 2 * outlineWidth};
    const bool hasHole = outlineWidth > 0 && hole.width > 0 && hole.height > 0;
    // Without a hole, all inner points are in the centre, so that the quads fill the shape.
    const std::vector<Vec2> inner =
        hasHole ? MakeRim(hole, cornerRadius - outlineWidth) : std::vector(outer.size(), area.Center());
    for (std::size_t i = 0; i < outer.size(); ++i) {
        // The last point joins the first, which closes the ring.
        const std::size_t next = (i + 1) % outer.size();
        mesh.AddQuad({outer[i], {}, {}}, {outer[next], {}, {}}, {inner[next], {}, {}}, {inner[i], {}, {}});
    }
}
