/*
 * Draws one sprite from a mesh that is kept between frames. The setters for sprite, mode and size
 * mark the mesh as old, and the next visible Draw rebuilds it, so several changes in a row cost
 * one rebuild. Colour and flipping are applied while drawing and leave the mesh alone.
 */
#include "engine/stage/SpriteRenderer.h"

#include "engine/core/Frame.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/SpriteMesh.h"
#include "engine/graphics/SpriteSheet.h"

/// Lets layouts refer to sprites by name.
static const TextForm<std::shared_ptr<const Sprite>> spriteText(
    [](void* value, std::string_view name) {
        auto& sprite = *static_cast<std::shared_ptr<const Sprite>*>(value);
        // An empty name clears the sprite. The writer below gives an empty string for null, so
        // both directions match.
        sprite = name.empty() ? nullptr : SpriteCatalogue::Get(name);
        if (sprite) sprite->texture->ReadAhead();
        return true;
    },
    [](const void* value) {
        const auto& sprite = *static_cast<const std::shared_ptr<const Sprite>*>(value);
        return sprite ? sprite->name : std::string();
    });

REFLECT(SpriteRenderer::DrawMode) {
    VALUES(Simple, Sliced, Tiled);
}
REFLECT(SpriteRenderer, Drawable) {
    PROPERTY(sprite, GetSprite, SetSprite);
    PROPERTY(color, GetColor, SetColor);
    PROPERTY(drawMode, GetDrawMode, SetDrawMode);
    FIELDS(size, flipX, flipY);
}

void SpriteRenderer::MarkMeshOutdated() {
    isMeshOld = true;
    Frame::RequestDrawing();
}

void SpriteRenderer::SetSprite(const std::shared_ptr<const Sprite>& value) {
    sprite = value;
    MarkMeshOutdated();
}

void SpriteRenderer::SetColor(const Color& value) {
    color = value;
    Frame::RequestDrawing();
}

void SpriteRenderer::SetDrawMode(DrawMode mode) {
    drawMode = mode;
    MarkMeshOutdated();
}

Vec2 SpriteRenderer::GetSize() const {
    // A simple renderer without a sprite reports the stored size too.
    return drawMode == DrawMode::Simple && sprite ? sprite->GetWorldSize() : size;
}

void SpriteRenderer::SetSize(Vec2 value) {
    size = value;
    MarkMeshOutdated();
}

void SpriteRenderer::SetFlip(bool x, bool y) {
    flipX = x;
    flipY = y;
    Frame::RequestDrawing();
}

// Needs a sprite; Draw checks that before calling this.
void SpriteRenderer::BuildMesh() {
    mesh.Clear();
    const Vec2 own = GetSize();
    // Puts the pivot at the origin: a sprite 2 wide with a pivot.x of 0.5 reaches from -1 to 1.
    const Rect area = {-own.x * sprite->pivot.x, -own.y * sprite->pivot.y, own.x, own.y};
    const SpriteMesh::SliceOptions options = {.borderScale = 1 / Sprite::UnitsInWorld};
    switch (drawMode) {
    case DrawMode::Simple:
        SpriteMesh::AddSimple(mesh, *sprite, area, {});
        break;
    case DrawMode::Sliced:
        SpriteMesh::AddSliced(mesh, *sprite, area, {}, options);
        break;
    case DrawMode::Tiled:
        SpriteMesh::AddTiled(mesh, *sprite, area, {}, options);
        break;
    }
    isMeshOld = false;
}

void SpriteRenderer::Draw(Renderer& renderer) {
    // An invisible sprite returns before the rebuild, so its mesh stays marked as old until it is
    // needed.
    if (!sprite || color.a <= 0) return;
    if (isMeshOld) BuildMesh();
    // The mesh has its pivot at the origin, so this mirrors around the pivot: x = 0.75 becomes
    // -0.75. As the right-hand factor below, it acts before the object's own transform.
    const Affine flip = {flipX ? -1.0f : 1.0f, 0, 0, flipY ? -1.0f : 1.0f, 0, 0};
    renderer.Draw(mesh,
                  {.texture = sprite->texture,
                   .material = material,
                   .layer = static_cast<std::uint8_t>(GetObject()->GetLayer())},
                  GetTransform()->GetWorldMatrix() * flip, color);
}
