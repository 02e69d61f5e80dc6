#include "engine/animation/SkeletonClipper.h"

namespace {

/// Twice the signed area of the triangle: positive if a, b and c are counter-clockwise.
float Orientation(Vec2 a, Vec2 b, Vec2 c) {
    return Cross(b - a, c - a);
}

bool IsInside(Vec2 point, Vec2 a, Vec2 b, Vec2 c) {
    return Orientation(a, b, point) >= 0 && Orientation(b, c, point) >= 0 && Orientation(c, a, point) >= 0;
}

template <class F>
bool AllCorners(const std::vector<Vec2>& outline, F holds) {
    const std::size_t count = outline.size();
    for (std::size_t i = 0; i < count; ++i) {
        if (!holds(outline[i], outline[(i + 1) % count], outline[(i + 2) % count])) return false;
    }
    return true;
}

/// Whether the corner is an ear: its triangle is inside the outline and contains no other corner, so it
/// can be cut off.
bool IsEar(const std::vector<Vec2>& outline, std::size_t corner) {
    const std::size_t count = outline.size();
    const Vec2 a = outline[(corner + count - 1) % count];
    const Vec2 b = outline[corner];
    const Vec2 c = outline[(corner + 1) % count];
    const auto isInTheWay = [&](Vec2 point) {
        return point != a && point != b && point != c && IsInside(point, a, b, c);
    };
    return Orientation(a, b, c) > 0 && std::none_of(outline.begin(), outline.end(), isInTheWay);
}

} // namespace

void SkeletonClipper::SetOutline(std::span<const Vec2> outline) {
    corners.clear();
    pieces.clear();
    remaining.assign(outline.begin(), outline.end());
    float area = 0;
    for (std::size_t i = 0; i < remaining.size(); ++i)
        area += Cross(remaining[i], remaining[(i + 1) % remaining.size()]);
    if (area == 0) return;
    const bool isClockwise = area < 0;
    if (isClockwise) std::reverse(remaining.begin(), remaining.end());

    const auto turnsLeft = [](Vec2 a, Vec2 b, Vec2 c) { return Orientation(a, b, c) >= 0; };
    const bool isConvex = AllCorners(remaining, turnsLeft);
    if (isConvex) {
        corners = remaining;
        pieces.push_back({.first = 0, .count = corners.size()});
    } else {
        AddTriangles();
    }
}

void SkeletonClipper::AddTriangles() {
    while (remaining.size() >= 3) {
        const std::size_t count = remaining.size();
        std::size_t ear = 0;
        while (ear < count && !IsEar(remaining, ear)) ++ear;
        if (ear < count) {
            pieces.push_back({.first = corners.size(), .count = 3});
            corners.insert(corners.end(), {remaining[(ear + count - 1) % count], remaining[ear],
                                           remaining[(ear + 1) % count]});
        } else {
            // An outline that crosses itself may have no ear. It loses a corner instead, so that
            // the loop ends.
            ear = 0;
        }
        remaining.erase(remaining.begin() + static_cast<std::ptrdiff_t>(ear));
    }
}

/// Cuts off what lies outside of each edge of the piece in turn (Sutherland-Hodgman).
std::span<const SkeletonClipper::Corner> SkeletonClipper::Cut(std::span<const Corner> triangle,
                                                              const Piece& piece) {
    clipped.assign(triangle.begin(), triangle.end());
    for (std::size_t i = 0; i < piece.count && !clipped.empty(); ++i) {
        const Vec2 from = corners[piece.first + i];
        const Vec2 to = corners[piece.first + (i + 1) % piece.count];
        nextClipped.clear();
        Corner last = clipped.back();
        float lastSide = Orientation(from, to, last.position);
        for (const Corner& corner : clipped) {
            const float side = Orientation(from, to, corner.position);
            const bool crossesEdge = (side >= 0) != (lastSide >= 0);
            if (crossesEdge) {
                const float part = lastSide / (lastSide - side);
                nextClipped.push_back(
                    {Lerp(last.position, corner.position, part), Lerp(last.uv, corner.uv, part)});
            }
            if (side >= 0) nextClipped.push_back(corner);
            last = corner;
            lastSide = side;
        }
        clipped.swap(nextClipped);
    }
    return clipped;
}
