#pragma once

#include "engine/animation/Skeleton.h"
#include "engine/animation/SkeletonClipper.h"
#include "engine/graphics/MeshData.h"

/// The picture of a skeleton: triangles from back to front, cut into ranges that can be drawn at once. A
/// slot's colour reaches its vertices unchanged, since shaders may read more than a tint from it. The buffers
/// are kept from frame to frame.
class SkeletonMesh {
public:
    struct Range {
        int page = 0; ///< number in SkeletonData::pages
        SkeletonBlend blend = SkeletonBlend::Normal;
        std::size_t firstIndex = 0;
        std::size_t indexCount = 0;
    };

    /// False when the skeleton hasn't changed since the last time, and neither has the mesh.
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
    std::vector<Vec2> points; ///< of the attachment at hand
    std::vector<Affine> bones;
    SkeletonClipper clipper;
    std::uint64_t revision = 0;
};
