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

/// Pixels a unit.
static float GetScale(const Affine& toScreen) {
    return std::sqrt(std::abs(toScreen.Determinant()));
}

/// Whether its pixels still lie on those of the screen.
bool SkeletonGraphic::Still::Suits(const Affine& now) const {
    const auto isWhole = [](float way) { return std::abs(way - std::round(way)) < 0.1f; };
    return std::abs(GetScale(now) / GetScale(toScreen) - 1) < 0.01f && isWhole(now.tx - toScreen.tx) &&
           isWhole(now.ty - toScreen.ty);
}

bool SkeletonGraphic::CanStandStill() const {
    // Glows and shadows need what lies behind them.
    const auto isPlain = [](const SkeletonMesh::Range& range) {
        return range.blend == SkeletonBlend::Normal;
    };
    return IsFrozen() && !GetMaterial() && GetCanvas() && std::ranges::all_of(GetMesh().GetRanges(), isPlain);
}

/// Its moves and changes of size are followed once they have ended: until then the picture is stretched, but
/// not much.
void SkeletonGraphic::KeepStill(Renderer& renderer) {
    if (!CanStandStill()) return DropStill();
    const Affine toScreen = GetCanvas()->GetWorldToScreen() * GetTransform()->GetWorldMatrix();
    const bool isMoving = std::exchange(lastToScreen, toScreen) != toScreen;
    if (GetScale(toScreen) <= 0) return;
    if (!still.isOld && !(still.picture && still.picture->IsLost())) {
        if (still.Suits(toScreen)) return;
        if (isMoving && GetScale(toScreen) < GetScale(still.toScreen) * 1.3f) return Frame::RequestDrawing();
    }
    TakeStill(renderer, toScreen);
}

void SkeletonGraphic::TakeStill(Renderer& renderer, const Affine& toScreen) {
    // Its pixels lie on those of the screen, and around it one stays free, so that edges are smooth.
    const float scale = GetScale(toScreen);
    const Vec2 origin = {std::copysign(1.f, toScreen.a) * toScreen.tx,
                         std::copysign(1.f, toScreen.d) * toScreen.ty};
    const Rect bounds = GetMesh().GetMesh().GetBounds();
    const Vec2 low = origin + bounds.Min() * scale, high = origin + bounds.Max() * scale;
    const Rect pixels = Rect::FromCorners({std::floor(low.x) - 1, std::floor(low.y) - 1},
                                          {std::ceil(high.x) + 1, std::ceil(high.y) + 1});
    const Vec2 least = (pixels.Min() - origin) / scale;
    still.picture = nullptr; // perhaps its place fits again
    still = {PicturePlace::Borrow(pixels.Size()),
             {least.x, least.y, pixels.width / scale, pixels.height / scale},
             toScreen,
             false};
    MarkChanged();
    if (!still.picture) return;
    const Rect& place = still.picture->GetArea();
    const Camera camera = {.view = {scale, 0, 0, scale, place.x - least.x * scale, place.y - least.y * scale},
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
    const Color tint = Graphic::GetTint();
    if (!still.picture) return Dye(tint);
    return HasCoats() ? Color().WithAlpha(tint.a) : tint;
}

void SkeletonGraphic::Paint(Painter& painter) {
    if (still.picture) {
        painter.Add(still.picture->GetTarget()->GetTexture())
            .AddQuad(still.area, still.picture->GetUv(still.area.Size() * GetScale(still.toScreen)), {});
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
