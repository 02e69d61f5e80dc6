/*
 * Plays particles while enabled and paints them as a canvas graphic: the animation step advances
 * them and marks the graphic if they have moved, and Paint converts their mesh to the rectangle's
 * units.
 */
#include "engine/ui/ParticleGraphic.h"

#include "engine/animation/AnimationStep.h"
#include "engine/core/Layout.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Sprite.h"
#include "engine/stage/ParticleRenderer.h"

REFLECT(ParticleGraphic, Graphic, ParticlePlayer) {}

/// Objects with a rectangle are on a canvas; all others are in the world.
static const LayoutTag tag(
    "particles", "",
    [](SceneObject& object) {
        if (object.GetRectTransform()) {
            object.AddComponent<ParticleGraphic>();
        } else {
            object.AddComponent<ParticleRenderer>();
        }
    },
    false);

void ParticleGraphic::OnEnabled() {
    Graphic::OnEnabled();
    AnimationStep<&ParticleGraphic::Step>().Add(this);
    Play();
}

void ParticleGraphic::OnDisabled() {
    AnimationStep<&ParticleGraphic::Step>().Remove(this);
    Graphic::OnDisabled();
    Clear();
}

Affine ParticleGraphic::GetParticlesToRect() const {
    const Affine toLayout = Affine::From({}, 0, {Sprite::UnitsInWorld, Sprite::UnitsInWorld});
    // Applied from right to left: scale to layout units, go from `space` to the world, then into
    // the rectangle. Without a space the particles fly relative to the rectangle itself.
    return space ? GetTransform()->GetWorldMatrix().Inverse() * space->GetWorldMatrix() * toLayout : toLayout;
}

void ParticleGraphic::Step() {
    // The pivot is the rectangle's zero point, so the inverse gives the point of emission in the
    // particles' own units.
    const Vec2 origin = GetParticlesToRect().Inverse() * Vec2();
    const bool hasMoved = Animate(origin);
    if (hasMoved) MarkChanged();
}

void ParticleGraphic::Paint(Painter& painter) {
    if (GetMesh().IsEmpty()) return; // always the case without sprites
    MeshData& mesh =
        painter.Add(sprites.front()->texture, nullptr, glows ? BlendMode::Additive : BlendMode::Normal);
    // The loop below transforms this copy, so the player's mesh stays in particle units for the
    // next painting.
    mesh = GetMesh();
    const Affine toRect = GetParticlesToRect();
    for (Vertex& vertex : mesh.vertices) vertex.position = toRect * vertex.position;
}
