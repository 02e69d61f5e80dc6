#pragma once

#include "engine/core/Math.h"

#include <span>
#include <vector>

/// Clips triangles to an outline of any shape, for SkeletonMesh.
class SkeletonClipper {
public:
    struct Corner {
        Vec2 position;
        Vec2 uv;
    };

    void SetOutline(std::span<const Vec2> outline);

    /// Calls `found(std::span<const Corner>)` for each convex piece of the triangle inside the outline.
    template <class F>
    void Clip(const Corner (&triangle)[3], F found) {
        for (const Piece& piece : pieces) {
            const std::span<const Corner> inside = Cut(triangle, piece);
            if (inside.size() >= 3) found(inside);
        }
    }

private:
    /// A convex part of the outline, counter-clockwise.
    struct Piece {
        std::size_t first = 0;
        std::size_t count = 0;
    };

    void AddTriangles();
    std::span<const Corner> Cut(std::span<const Corner> triangle, const Piece& piece);

    std::vector<Vec2> corners; ///< corners of all pieces
    std::vector<Piece> pieces;
    std::vector<Vec2> remaining; ///< the rest of the outline while triangles are being cut off
    std::vector<Corner> clipped;
    std::vector<Corner> nextClipped;
};
