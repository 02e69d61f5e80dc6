/*
 * Paints a texture as a single quad over the object's rectangle and registers the component for
 * layouts. The setters call MarkChanged only if the value differs.
 */
#include "engine/ui/RawImage.h"

#include "engine/core/Layout.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Texture.h"

/// In layouts, a texture is written as the path of its file.
static const TextForm<std::shared_ptr<Texture>> textureText(
    [](void* value, std::string_view path) {
        auto& texture = *static_cast<std::shared_ptr<Texture>*>(value);
        // An empty path means no texture, and no texture is written as an empty path.
        texture = path.empty() ? nullptr : Texture::Load(std::string(path), {});
        return true;
    },
    [](const void* value) {
        const auto& texture = *static_cast<const std::shared_ptr<Texture>*>(value);
        return texture ? texture->GetName() : std::string();
    });

REFLECT(RawImage, Graphic) {
    PROPERTY(texture, GetTexture, SetTexture);
    PROPERTY(uvRect, GetUvRect, SetUvRect);
}

static const LayoutTag tag("raw-image", "RawImage");

void RawImage::SetTexture(const std::shared_ptr<Texture>& value) {
    // This compares pointers, so setting the same texture again after its content has changed
    // marks nothing.
    if (texture == value) return;
    texture = value;
    MarkChanged();
}

void RawImage::SetUvRect(const Rect& part) {
    if (uvRect == part) return;
    uvRect = part;
    MarkChanged();
}

void RawImage::Paint(Painter& painter) {
    const Rect area = GetRectTransform()->GetRect();
    // A rectangle without width or height adds no quad.
    if (area.width > 0 && area.height > 0) painter.Add(texture).AddQuad(area, uvRect, {});
}
