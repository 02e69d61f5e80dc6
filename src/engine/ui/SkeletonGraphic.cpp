#include "engine/ui/SkeletonGraphic.h"

#include "engine/animation/AnimationStep.h"
#include "engine/core/Layout.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"

static const LayoutTag tag("skeleton", "SkeletonGraphic");

REFLECT(SkeletonGraphic, Graphic, SkeletonFigure) {}

void SkeletonGraphic::OnFieldsSet() {
    Initialize();
}

void SkeletonGraphic::OnEnabled() {
    Graphic::OnEnabled();
    AnimationStep<&SkeletonGraphic::Step>().Add(this);
}

void SkeletonGraphic::OnDisabled() {
    AnimationStep<&SkeletonGraphic::Step>().Remove(this);
    Graphic::OnDisabled();
}

void SkeletonGraphic::Paint(Painter& painter) {
    const MeshData& from = GetMesh().GetMesh();
    for (const SkeletonMesh::Range& range : GetMesh().GetRanges()) {
        const SkeletonAsset::Page& page = GetPage(range);
        MeshData& mesh = painter.Add(page.texture, GetMaterial() ? GetMaterial() : page.material,
                                     static_cast<BlendMode>(range.blend));
        // A range's points lie together.
        const std::span indices(from.indices.data() + range.firstIndex, range.indexCount);
        const auto [first, last] = std::minmax_element(indices.begin(), indices.end());
        mesh.vertices.assign(from.vertices.begin() + *first, from.vertices.begin() + *last + 1);
        for (const std::uint32_t index : indices) mesh.indices.push_back(index - *first);
    }
}

bool SkeletonGraphic::Covers(Vec2 world) const {
    return GetTransform()->GetWorldMatrix().Determinant() != 0 &&
           GetMesh().GetMesh().Contains(GetTransform()->ToLocal(world));
}
