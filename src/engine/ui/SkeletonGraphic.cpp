#include "engine/ui/SkeletonGraphic.h"

#include "engine/animation/AnimationStep.h"
#include "engine/core/Frame.h"
#include "engine/core/Layout.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/RenderTexture.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/TextureSlot.h"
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
    Stage::onDrawing.Add(this, &SkeletonGraphic::UpdateSnapshot);
}

void SkeletonGraphic::OnDisabled() {
    AnimationStep<&SkeletonGraphic::Step>().Remove(this);
    Stage::onDrawing.Remove(this, &SkeletonGraphic::UpdateSnapshot);
    DropSnapshot();
    Graphic::OnDisabled();
}

void SkeletonGraphic::OnMeshChanged() {
    snapshot.isOld = true;
    MarkChanged();
}

/// Pixels per unit.
static float GetScale(const Affine& toScreen) {
    return std::sqrt(std::abs(toScreen.Determinant()));
}

/// Whether the snapshot's pixels are still aligned with those of the screen.
bool SkeletonGraphic::Snapshot::Fits(const Affine& now) const {
    const auto isWhole = [](float way) { return std::abs(way - std::round(way)) < 0.1f; };
    return std::abs(GetScale(now) / GetScale(toScreen) - 1) < 0.01f && isWhole(now.tx - toScreen.tx) &&
           isWhole(now.ty - toScreen.ty);
}

bool SkeletonGraphic::CanUseSnapshot() const {
    // Glows and shadows blend with what is behind the figure, so they can't be part of a snapshot.
    const auto isPlain = [](const SkeletonMesh::Range& range) {
        return range.blend == SkeletonBlend::Normal;
    };
    return IsFrozen() && !GetMaterial() && GetCanvas() && std::ranges::all_of(GetMesh().GetRanges(), isPlain);
}

void SkeletonGraphic::UpdateSnapshot(Renderer& renderer) {
    if (!CanUseSnapshot()) return DropSnapshot();
    const Affine toScreen = GetCanvas()->GetWorldToScreen() * GetTransform()->GetWorldMatrix();
    const bool isMoving = lastToScreen != toScreen;
    lastToScreen = toScreen;
    if (GetScale(toScreen) <= 0) return;
    const bool isLost = snapshot.picture && snapshot.picture->IsLost();
    if (!snapshot.isOld && !isLost) {
        if (snapshot.Fits(toScreen)) return;
        // While the figure moves or changes its size, the old snapshot is stretched, but not by much. A new
        // one is taken when the figure comes to rest, so another frame has to be drawn.
        constexpr float mostStretched = 1.3f;
        const bool isStretchedLittle = GetScale(toScreen) < GetScale(snapshot.toScreen) * mostStretched;
        if (isMoving && isStretchedLittle) return Frame::RequestDrawing();
    }
    TakeSnapshot(renderer, toScreen);
}

/// The pixels that the figure covers on the screen, relative to its origin. Includes a border of one pixel,
/// which keeps the edges smooth.
Rect SkeletonGraphic::FindPixels(const Affine& toScreen) const {
    const float scale = GetScale(toScreen);
    // The origin's place on the screen is only added for rounding, so that the edges are on whole pixels
    // there. The snapshot itself is never flipped. For a flipped figure, the screen is mirrored instead.
    const Vec2 origin = {std::copysign(1.f, toScreen.a) * toScreen.tx,
                         std::copysign(1.f, toScreen.d) * toScreen.ty};
    const Rect bounds = GetMesh().GetMesh().GetBounds();
    const Vec2 min = origin + bounds.Min() * scale;
    const Vec2 max = origin + bounds.Max() * scale;
    constexpr float margin = 1;
    Rect pixels = Rect::FromCorners({std::floor(min.x) - margin, std::floor(min.y) - margin},
                                    {std::ceil(max.x) + margin, std::ceil(max.y) + margin});
    pixels.x -= origin.x;
    pixels.y -= origin.y;
    return pixels;
}

void SkeletonGraphic::TakeSnapshot(Renderer& renderer, const Affine& toScreen) {
    const float scale = GetScale(toScreen);
    const Rect pixels = FindPixels(toScreen);
    const Rect area = {pixels.x / scale, pixels.y / scale, pixels.width / scale, pixels.height / scale};
    snapshot.picture = nullptr; // frees its slot, which the new one may reuse
    snapshot = {
        .picture = TextureSlot::Borrow(pixels.Size()), .area = area, .toScreen = toScreen, .isOld = false};
    MarkChanged();
    if (!snapshot.picture) return;
    const Rect& place = snapshot.picture->GetArea();
    const Affine toPicture = {scale, 0, 0, scale, place.x - area.x * scale, place.y - area.y * scale};
    const Camera camera = {.view = toPicture,
                           .viewport = place,
                           .target = snapshot.picture->GetTarget(),
                           .clear = Color{0, 0, 0, 0}};
    renderer.Begin(camera);
    DrawMesh(renderer, {}, Dye({}));
    renderer.End();
}

void SkeletonGraphic::DropSnapshot() {
    snapshot.isOld = true;
    if (!snapshot.picture) return;
    snapshot.picture = nullptr;
    MarkChanged();
}

Color SkeletonGraphic::GetTint() const {
    const Color tint = Graphic::GetTint();
    if (!snapshot.picture) return Dye(tint);
    return HasCoats() ? Color().WithAlpha(tint.a) : tint;
}

void SkeletonGraphic::Paint(Painter& painter) {
    if (snapshot.picture) {
        const Vec2 pixels = snapshot.area.Size() * GetScale(snapshot.toScreen);
        MeshData& mesh = painter.Add(snapshot.picture->GetTarget()->GetTexture());
        mesh.AddQuad(snapshot.area, snapshot.picture->GetUv(pixels), {});
        return;
    }
    const SkeletonMesh& figure = GetMesh();
    const MeshData& from = figure.GetMesh();
    for (const SkeletonMesh::Range& range : figure.GetRanges()) {
        const SkeletonAsset::Page& page = GetPage(range);
        MeshData& mesh = painter.Add(page.texture, GetMaterial() ? GetMaterial() : page.material,
                                     static_cast<BlendMode>(range.blend));
        // The vertices of a range are contiguous.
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
