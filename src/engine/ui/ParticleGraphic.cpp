#include "engine/ui/ParticleGraphic.h"

#include "engine/animation/AnimationStep.h"
#include "engine/core/Layout.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Sprite.h"
#include "engine/stage/ParticleRenderer.h"

REFLECT(ParticleGraphic, Graphic, ParticlePlayer) {}

/// Where the object has a rectangle, it lies on a canvas.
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

Affine ParticleGraphic::GetFlight() const {
    const Affine toLayout = Affine::From({}, 0, {Sprite::UnitsInWorld, Sprite::UnitsInWorld});
    return space ? GetTransform()->GetWorldMatrix().Inverse() * space->GetWorldMatrix() * toLayout : toLayout;
}

void ParticleGraphic::Step() {
    if (Animate(GetFlight().Inverse() * Vec2())) MarkChanged();
}

void ParticleGraphic::Paint(Painter& painter) {
    if (GetMesh().IsEmpty()) return;
    MeshData& mesh =
        painter.Add(sprites.front()->texture, nullptr, glows ? BlendMode::Additive : BlendMode::Normal);
    mesh = GetMesh();
    const Affine flight = GetFlight();
    for (Vertex& vertex : mesh.vertices) vertex.position = flight * vertex.position;
}
