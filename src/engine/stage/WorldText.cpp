/*
 * Draws a text at its object's place in the world. The setters store a value and request a
 * drawing. Draw then derives the text's area from box and pivot, and Paint passes textures and
 * meshes to a callback that draws them.
 */
#include "engine/stage/WorldText.h"

#include "engine/core/Frame.h"
#include "engine/core/Layout.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Renderer.h"
#include "engine/stage/SceneCamera.h"

REFLECT(WorldText, Drawable, ShownText) {
    PROPERTY(color, GetColor, SetColor);
    PROPERTY(box, GetBox, SetBox);
    PROPERTY(pivot, GetPivot, SetPivot);
}
static const LayoutTag worldText("world-text", "WorldText", nullptr, false);

void WorldText::SetColor(const Color& value) {
    color = value;
    // The style stays opaque because Draw applies the alpha. Applied in both places, 0.5 would end
    // up as 0.25.
    style.color = color.WithAlpha(1);
    Repaint();
}

void WorldText::SetBox(Vec2 value) {
    box = value;
    Repaint();
}

void WorldText::SetPivot(Vec2 value) {
    pivot = value;
    Repaint();
}

void WorldText::OnLookChanged() {
    Repaint();
}

void WorldText::Repaint() {
    Frame::RequestDrawing();
}

void WorldText::Draw(Renderer& renderer) {
    if (GetText().empty() || color.a <= 0) return;
    const SceneCamera* camera = SceneCamera::GetMain();
    const Affine view = camera ? camera->GetView() : Affine();
    const Affine& world = GetTransform()->GetWorldMatrix();
    const Vec2 room = box == Vec2() ? GetContent().PreferredSize() : box;
    // With a room of 4 by 2 and a pivot in the middle, the area starts at (-2, -1).
    const Rect area = {-room.x * pivot.x, -room.y * pivot.y, room.x, room.y};
    const auto layer = static_cast<std::uint8_t>(GetObject()->GetLayer());
    // Paint gets the camera's view and scale as well, while the draw call gets the world matrix
    // alone.
    Paint(area, view * world, ScaleOf(view), [&](const auto& texture, const MeshData& mesh) {
        const Color fading = {1, 1, 1, color.a}; // the mesh already has the text's colours
        renderer.Draw(mesh, {.texture = texture, .layer = layer}, world, fading);
    });
}
