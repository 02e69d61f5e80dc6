#include "engine/ui/SkeletonGraphic.h"

#include "engine/animation/AnimationStep.h"
#include "engine/core/Frame.h"
#include "engine/core/Layout.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/PicturePlace.h"
#include "engine/graphics/RenderTexture.h"
#include "engine/graphics/Renderer.h"
#include "engine/stage/Stage.h"
#include "engine/ui/Canvas.h"

#include <cmath>

static const LayoutTag tag("skeleton", "SkeletonGraphic");

REFLECT(SkeletonGraphic, Graphic, SkeletonFigure) {}

void SkeletonGraphic::OnFieldsSet() {
    Initialize();
}

void SkeletonGraphic::OnEnabled() {
    Graphic::OnEnabled();
    AnimationStep<&SkeletonGraphic::Step>().Add(this);
    Stage::onDrawing.Add(this, &SkeletonGraphic::KeepStill);
}

void SkeletonGraphic::OnDisabled() {
    AnimationStep<&SkeletonGraphic::Step>().Remove(this);
    Stage::onDrawing.Remove(this, &SkeletonGraphic::KeepStill);
    DropStill();
    Graphic::OnDisabled();
}

void SkeletonGraphic::OnMeshChanged() {
    still.isOld = true;
    MarkChanged();
}

/// A change of size is followed once it has ended: until then the picture is stretched, but not much.
void SkeletonGraphic::KeepStill(Renderer& renderer) {
    if (!IsFrozen() || GetMaterial() || !GetCanvas()) return DropStill();
    const Canvas& canvas = *GetCanvas();
    const Affine toScreen = canvas.GetToScreen() * canvas.GetTransform()->GetWorldMatrix().Inverse() *
                            GetTransform()->GetWorldMatrix();
    const float scale = std::sqrt(std::abs(toScreen.Determinant()));
    const bool isChanging = std::exchange(lastScale, scale) != scale;
    if (scale <= 0) return;
    if (!still.isOld) {
        const float stretch = scale / still.scale;
        if (std::abs(stretch - 1) < 0.01f) return;
        if (isChanging && stretch < 1.3f) return Frame::RequestDrawing();
    }
    TakeStill(renderer, {toScreen.tx, toScreen.ty}, scale);
}

void SkeletonGraphic::TakeStill(Renderer& renderer, Vec2 onScreen, float scale) {
    // Its pixels lie on those of the screen, and around it one stays free, so that edges are smooth.
    const Rect bounds = GetMesh().GetMesh().GetBounds();
    const Vec2 low = onScreen + bounds.Min() * scale, high = onScreen + bounds.Max() * scale;
    const Rect pixels = Rect::FromCorners({std::floor(low.x) - 1, std::floor(low.y) - 1},
                                          {std::ceil(high.x) + 1, std::ceil(high.y) + 1});
    const Vec2 least = (pixels.Min() - onScreen) / scale;
    still.picture = nullptr; // perhaps its place fits again
    still = {PicturePlace::Borrow(pixels.Size()),
             {least.x, least.y, pixels.width / scale, pixels.height / scale},
             scale,
             false};
    MarkChanged();
    if (!still.picture) return;
    const Rect& place = still.picture->GetArea();
    const Vec2 origin = place.Min() - still.area.Min() * scale;
    const Camera camera = {.view = {scale, 0, 0, scale, origin.x, origin.y},
                           .viewport = place,
                           .target = still.picture->GetTarget(),
                           .clear = Color{0, 0, 0, 0}};
    renderer.Begin(camera);
    DrawMesh(renderer, {}, Dye({}));
    renderer.End();
}

void SkeletonGraphic::DropStill() {
    still.isOld = true;
    if (std::exchange(still.picture, nullptr)) MarkChanged();
}

Color SkeletonGraphic::GetTint() const {
    if (!still.picture) return Dye(GetColor());
    return HasCoats() ? Color().WithAlpha(GetColor().a) : GetColor();
}

void SkeletonGraphic::Paint(Painter& painter) {
    if (still.picture) {
        painter.Add(still.picture->GetTarget()->GetTexture())
            .AddQuad(still.area, still.picture->GetUv(still.area.Size() * still.scale), {});
        return;
    }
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
