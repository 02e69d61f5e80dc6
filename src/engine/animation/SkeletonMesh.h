#pragma once

#include "engine/animation/Skeleton.h"
#include "engine/animation/SkeletonClipper.h"
#include "engine/graphics/MeshData.h"

/// The triangles that show a skeleton, from back to front. They are divided into ranges that can each be
/// drawn in one call. Vertices get their slot's colour unchanged, because it isn't always a tint: some
/// shaders use it to select a row of a palette. The buffers are reused in each frame.
class SkeletonMesh {
public:
    struct Range {
        int page = 0; ///< index in SkeletonData::pages
        SkeletonBlend blend = SkeletonBlend::Normal;
        std::size_t firstIndex = 0;
        std::size_t indexCount = 0;
    };

    /// Returns false and leaves the mesh as it is if the skeleton hasn't changed since the last call.
    bool Build(const Skeleton& skeleton);

    const MeshData& GetMesh() const { return mesh; }
    const std::vector<Range>& GetRanges() const { return ranges; }

private:
    void PlacePoints(const SkeletonAttachment& attachment, int slotBone);
    void Add(const SkeletonAttachment& attachment, Color32 color);
    void AddClipped(const SkeletonAttachment& attachment, Color32 color);
    void AddRange(int page, SkeletonBlend blend, std::size_t firstIndex);

    MeshData mesh;
    std::vector<Range> ranges;
    std::vector<Vec2> points; ///< points of the current attachment
    std::vector<Affine> bones;
    SkeletonClipper clipper;
    std::uint64_t revision = 0;
};
