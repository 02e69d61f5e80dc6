/*
 * Puts a skeletal figure among the world's drawables. Once its fields are set, the figure is
 * initialized, and while the component is enabled, the animation step advances it. Changes of
 * mesh, colour or whiteness only request a drawing; Draw later reads the current values.
 */
#include "engine/stage/SkeletonRenderer.h"

#include "engine/animation/AnimationStep.h"
#include "engine/core/Layout.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Material.h"

static const LayoutTag tag("figure", "SkeletonRenderer", nullptr, false);

REFLECT(SkeletonRenderer, Drawable, SkeletonFigure) {
    PROPERTY(color, GetColor, SetColor);
}

void SkeletonRenderer::SetColor(const Color& value) {
    color = value;
    Frame::RequestDrawing();
}

void SkeletonRenderer::SetWhiteness(float value) {
    whiteness = value;
    Frame::RequestDrawing();
}

void SkeletonRenderer::OnFieldsSet() {
    Initialize();
}

void SkeletonRenderer::OnEnabled() {
    Drawable::OnEnabled();
    AnimationStep<&SkeletonRenderer::Step>().Add(this);
}

void SkeletonRenderer::OnDisabled() {
    AnimationStep<&SkeletonRenderer::Step>().Remove(this);
    Drawable::OnDisabled();
}

void SkeletonRenderer::OnMeshChanged() {
    Frame::RequestDrawing();
}

void SkeletonRenderer::Draw(Renderer& renderer) {
    if (color.a <= 0) return;
    const Affine& place = GetTransform()->GetWorldMatrix();
    const int layer = GetObject()->GetLayer();
    // Dye keeps the alpha in both cases, so the test of color.a above also holds for figures with
    // coats.
    DrawMesh(renderer, place, Dye(color), layer);
    if (whiteness <= 0) return;
    // Multiplying by a colour can't make a figure whiter, so its shape is drawn again on top in white.
    static const std::shared_ptr<const Material> white = Material::Create("UI/Flat");
    // The white fades along with the figure: an alpha of 0.5 and a whiteness of 0.4 give 0.2.
    DrawMesh(renderer, place, Color().WithAlpha(color.a * whiteness), layer, white);
}
