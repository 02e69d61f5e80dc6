#include "engine/animation/SkeletonClipper.h"

namespace {

/// Twice the area, positive when a, b, c go counter-clockwise.
float Turn(Vec2 a, Vec2 b, Vec2 c) {
    return Cross(b - a, c - a);
}

bool IsInside(Vec2 point, Vec2 a, Vec2 b, Vec2 c) {
    return Turn(a, b, point) >= 0 && Turn(b, c, point) >= 0 && Turn(c, a, point) >= 0;
}

template <class F>
bool AllCorners(const std::vector<Vec2>& outline, F holds) {
    const std::size_t count = outline.size();
    for (std::size_t i = 0; i < count; ++i) {
        if (!holds(outline[i], outline[(i + 1) % count], outline[(i + 2) % count])) return false;
    }
    return true;
}

/// An ear: a corner that can be cut off because nothing else of the outline lies in it.
bool IsEar(const std::vector<Vec2>& outline, std::size_t corner) {
    const std::size_t count = outline.size();
    const Vec2 a = outline[(corner + count - 1) % count], b = outline[corner],
               c = outline[(corner + 1) % count];
    return Turn(a, b, c) > 0 && std::none_of(outline.begin(), outline.end(), [&](Vec2 point) {
               return point != a && point != b && point != c && IsInside(point, a, b, c);
           });
}

} // namespace

void SkeletonClipper::SetOutline(std::span<const Vec2> outline) {
    corners.clear();
    pieces.clear();
    rest.assign(outline.begin(), outline.end());
    float area = 0;
    for (std::size_t i = 0; i < rest.size(); ++i) area += Cross(rest[i], rest[(i + 1) % rest.size()]);
    if (area == 0) return;
    if (area < 0) std::reverse(rest.begin(), rest.end());

    if (AllCorners(rest, [](Vec2 a, Vec2 b, Vec2 c) { return Turn(a, b, c) >= 0; })) {
        corners = rest;
        pieces.push_back({0, corners.size()});
    } else {
        AddTriangles();
    }
}

void SkeletonClipper::AddTriangles() {
    while (rest.size() >= 3) {
        std::size_t ear = 0;
        while (ear < rest.size() && !IsEar(rest, ear)) ++ear;
        // An outline that crosses itself may have none; then a corner is lost, and the end still comes.
        const std::size_t count = rest.size();
        const std::size_t cut = ear % count;
        if (ear < count) {
            pieces.push_back({corners.size(), 3});
            corners.insert(corners.end(),
                           {rest[(cut + count - 1) % count], rest[cut], rest[(cut + 1) % count]});
        }
        rest.erase(rest.begin() + static_cast<std::ptrdiff_t>(cut));
    }
}

std::span<const SkeletonClipper::Corner> SkeletonClipper::Cut(std::span<const Corner> triangle,
                                                              const Piece& piece) {
    kept.assign(triangle.begin(), triangle.end());
    for (std::size_t i = 0; i < piece.count && !kept.empty(); ++i) {
        const Vec2 from = corners[piece.first + i];
        const Vec2 to = corners[piece.first + (i + 1) % piece.count];
        next.clear();
        Corner last = kept.back();
        float lastSide = Turn(from, to, last.position);
        for (const Corner& corner : kept) {
            const float side = Turn(from, to, corner.position);
            if ((side >= 0) != (lastSide >= 0)) {
                const float part = lastSide / (lastSide - side);
                next.push_back({Lerp(last.position, corner.position, part), Lerp(last.uv, corner.uv, part)});
            }
            if (side >= 0) next.push_back(corner);
            last = corner;
            lastSide = side;
        }
        kept.swap(next);
    }
    return kept;
}
