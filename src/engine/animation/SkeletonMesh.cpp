/*
 * Turns a posed skeleton into one triangle mesh, going through the slots from back to front. For
 * each visible attachment, PlacePoints fills the shared `points`, which Add or AddClipped then
 * reads, so it has to run first. AddRange comes last and records the new indices, which lie at the
 * end of the mesh.
 */
#include "engine/animation/SkeletonMesh.h"

bool SkeletonMesh::Build(const Skeleton& skeleton) {
    if (revision == skeleton.GetRevision()) return false;
    revision = skeleton.GetRevision();
    mesh.Clear();
    ranges.clear();
    const SkeletonData& data = *skeleton.GetData();
    bones.resize(data.bones.size());
    for (std::size_t i = 0; i < bones.size(); ++i) bones[i] = skeleton.GetBone(static_cast<int>(i));

    // An outline clips the attachments that are drawn after it, up to those of the slot `clipEnd`.
    bool clipping = false;
    // No slot has the index -1, so an outline with this value clips until the last slot or the
    // next outline.
    int clipEnd = -1;
    for (const int slot : skeleton.GetPose().drawOrder) {
        const Color32 color = skeleton.GetPose().slots[slot].color;
        const SkeletonAttachment* attachment = skeleton.FindShownAttachment(slot);
        // Outlines are handled before the colour is looked at, so a slot with zero alpha still
        // clips.
        if (attachment && attachment->IsClipping()) {
            PlacePoints(*attachment, data.slots[slot].bone);
            clipper.SetOutline(points);
            clipping = true;
            clipEnd = attachment->clipEnd;
        } else if (attachment && color.a > 0) {
            PlacePoints(*attachment, data.slots[slot].bone);
            // Clipping may add any number of indices, even none, so AddRange works out the count
            // from this start.
            const std::size_t first = mesh.indices.size();
            if (clipping) {
                AddClipped(*attachment, color);
            } else {
                Add(*attachment, color);
            }
            AddRange(attachment->page, data.slots[slot].blend, first);
        }
        // This comes after the drawing, so the end slot itself is still clipped. It also runs for
        // slots that show nothing; otherwise a hidden end slot would let the clipping go on.
        if (slot == clipEnd) clipping = false;
    }
    return true;
}

void SkeletonMesh::PlacePoints(const SkeletonAttachment& attachment, int slotBone) {
    points.resize(attachment.PointCount());
    const bool followsOneBone = attachment.influenceCounts.empty();
    // Here the bone and weight stored in each influence are ignored.
    if (followsOneBone) {
        const Affine bone = bones[slotBone];
        for (std::size_t i = 0; i < points.size(); ++i) points[i] = bone * attachment.influences[i].point;
        return;
    }
    // The iterator moves on from point to point through the flat list. With the counts 2 and 1,
    // point 0 uses influences 0 and 1, and point 1 uses influence 2. The weights aren't normalised
    // here.
    auto influence = attachment.influences.begin();
    for (std::size_t i = 0; i < points.size(); ++i) {
        Vec2 point;
        const auto end = influence + attachment.influenceCounts[i];
        for (; influence != end; ++influence)
            point += bones[influence->bone] * influence->point * influence->weight;
        points[i] = point;
    }
}

void SkeletonMesh::Add(const SkeletonAttachment& attachment, Color32 color) {
    // Attachments number their points from 0. If the mesh already has 10 vertices, the triangle 0,
    // 1, 2 becomes 10, 11, 12.
    const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
    for (std::size_t i = 0; i < points.size(); ++i)
        mesh.vertices.push_back({points[i], attachment.uvs[i], color});
    for (const std::uint16_t point : attachment.triangles) mesh.indices.push_back(first + point);
}

void SkeletonMesh::AddClipped(const SkeletonAttachment& attachment, Color32 color) {
    const auto corner = [&](std::size_t index) {
        const std::uint16_t point = attachment.triangles[index];
        return SkeletonClipper::Corner{points[point], attachment.uvs[point]};
    };
    // Each piece gets its own vertices. Four corners starting at vertex 10 give the triangles 10,
    // 11, 12 and 10, 12, 13.
    const auto addPiece = [&](std::span<const SkeletonClipper::Corner> piece) {
        const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
        for (const SkeletonClipper::Corner& c : piece) mesh.vertices.push_back({c.position, c.uv, color});
        // The triangles form a fan around the first corner.
        for (std::uint32_t last = first + 2; last < mesh.vertices.size(); ++last)
            mesh.indices.insert(mesh.indices.end(), {first, last - 1, last});
    };
    for (std::size_t i = 0; i < attachment.triangles.size(); i += 3)
        clipper.Clip({corner(i), corner(i + 1), corner(i + 2)}, addPiece);
}

/// Adds the triangles since `firstIndex` to the last range if its page and blend mode are the same, otherwise
/// to a new one.
void SkeletonMesh::AddRange(int page, SkeletonBlend blend, std::size_t firstIndex) {
    const std::size_t count = mesh.indices.size() - firstIndex;
    // An attachment that was clipped away entirely must not leave an empty range.
    if (count == 0) return;
    // Only the last range is compared, because joining an earlier one would change the drawing
    // order.
    if (!ranges.empty() && ranges.back().page == page && ranges.back().blend == blend) {
        ranges.back().indexCount += count;
    } else {
        ranges.push_back({.page = page, .blend = blend, .firstIndex = firstIndex, .indexCount = count});
    }
}
