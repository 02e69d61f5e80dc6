/*
 * Paints a sprite, or a plain rectangle, into the mesh that a Painter provides. The setters store
 * a value and call MarkChanged, and Paint later reads all of them together. A new sprite also
 * marks the layout, since GetPreferredSize depends on it.
 */
#include "engine/ui/Image.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/LayoutRebuild.h"

REFLECT(Image::Type) {
    VALUES(Auto, Simple, Sliced, Tiled, Filled);
}
REFLECT(SpriteMesh::FillMethod) {
    VALUES(Horizontal, Vertical, Radial90, Radial180, Radial360);
}
REFLECT(SpriteMesh::FillOrigin) {
    VALUES(Left, Right, Bottom, Top, LowerLeft, UpperLeft, UpperRight, LowerRight);
}
REFLECT(Image, Graphic) {
    PROPERTY(sprite, GetSprite, SetSprite).Open();
    PROPERTY(imageType, GetType, SetType).Open();
    PROPERTY(fillAmount, GetFillAmount, SetFillAmount).Open();
    PROPERTY(keepsAspect, KeepsAspect, SetKeepsAspect).Open();
    PROPERTY(fillMethod, GetFillMethod, SetFillMethod).Open();
    PROPERTY(fillOrigin, GetFillOrigin, SetFillOrigin).Open();
}

// Setting the sprite it already has returns early, and so leaves an override in place. The layout
// is marked only if the image already belongs to an object.
void Image::SetSprite(const std::shared_ptr<const Sprite>& value) {
    if (sprite == value) return;
    sprite = value;
    overrideSprite = nullptr;
    MarkChanged();
    if (GetObject()) LayoutRebuild::Mark(GetObject());
}

// The layout isn't marked, because GetPreferredSize looks at the image's own sprite and ignores
// the override.
void Image::SetOverrideSprite(const std::shared_ptr<const Sprite>& other) {
    if (overrideSprite == other) return;
    overrideSprite = other;
    MarkChanged();
}

void Image::SetType(Type value) {
    type = value;
    MarkChanged();
}

void Image::SetFillAmount(float amount) {
    // Clamping comes before the comparison, so that setting 1.5 on a full image counts as no
    // change and causes no repaint.
    amount = std::clamp(amount, 0.0f, 1.0f);
    if (fill.amount == amount) return;
    fill.amount = amount;
    MarkChanged();
}

void Image::SetFill(const SpriteMesh::Fill& value) {
    fill = value;
    MarkChanged();
}

void Image::SetFillMethod(SpriteMesh::FillMethod method) {
    fill.method = method;
    MarkChanged();
}

void Image::SetFillOrigin(SpriteMesh::FillOrigin origin) {
    fill.origin = origin;
    MarkChanged();
}

void Image::SetKeepsAspect(bool value) {
    keepsAspect = value;
    MarkChanged();
}

// Uses the image's own sprite, even while an override is shown. Without one the size stays as it
// is.
void Image::SetNativeSize() {
    if (sprite) GetRectTransform()->SetSize(sprite->GetSize());
}

float Image::GetPreferredSize(int axis) {
    if (!sprite) return -1;
    const Vec2 size = sprite->border.IsEmpty() ? sprite->GetSize() : Vec2();
    return axis == 0 ? size.x : size.y;
}

void Image::Paint(Painter& painter) {
    Rect area = GetRectTransform()->GetRect();
    if (area.width <= 0 || area.height <= 0) return;
    const Sprite* shown = overrideSprite ? overrideSprite.get() : sprite.get();
    // The plain rectangle fills the whole area. Type, fill and aspect have no effect on it.
    if (!shown) {
        painter.Add(nullptr).AddQuad(area, {0, 0, 1, 1}, {});
        return;
    }
    MeshData& mesh = painter.Add(shown->texture);
    // This shrinks or keeps the area by the sprite shown, so an override with other proportions
    // changes it. It applies to every type.
    if (keepsAspect) area = SpriteMesh::KeepAspect(*shown, area);
    const bool hasBorder = !shown->border.IsEmpty();
    switch (type) {
    case Type::Filled:
        SpriteMesh::AddFilled(mesh, *shown, area, {}, fill);
        break;
    case Type::Tiled:
        SpriteMesh::AddTiled(mesh, *shown, area, {});
        break;
    case Type::Simple:
        SpriteMesh::AddSimple(mesh, *shown, area, {});
        break;
    case Type::Auto:
    case Type::Sliced:
        // Slicing needs a border, so Sliced falls back to a simple quad without one and acts just
        // like Auto.
        if (hasBorder) {
            SpriteMesh::AddSliced(mesh, *shown, area, {});
        } else {
            SpriteMesh::AddSimple(mesh, *shown, area, {});
        }
    }
}
