/*
 * Shows a ParticlePlayer's particles in the world. While it is enabled, the animation step
 * advances them and rebuilds their mesh, which Draw then submits. Disabling discards them, so
 * enabling starts afresh.
 */
#include "engine/stage/ParticleRenderer.h"

#include "engine/animation/AnimationStep.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Renderer.h"

REFLECT(ParticleRenderer, Drawable, ParticlePlayer) {}

void ParticleRenderer::OnEnabled() {
    Drawable::OnEnabled();
    AnimationStep<&ParticleRenderer::Step>().Add(this);
    Play();
}

void ParticleRenderer::OnDisabled() {
    AnimationStep<&ParticleRenderer::Step>().Remove(this);
    Drawable::OnDisabled();
    Clear();
}

void ParticleRenderer::Step() {
    // New particles start where the object is, converted to `space`. Without `space` they live in
    // the object's own coordinates and start at the origin.
    const Vec2 origin = space ? space->ToLocal(GetTransform()->GetPosition()) : Vec2();
    const bool hasChanged = Animate(origin);
    if (hasChanged) Frame::RequestDrawing();
}

void ParticleRenderer::Draw(Renderer& renderer) {
    if (GetMesh().IsEmpty()) return; // always the case without sprites
    // Must be the same space that Step used.
    const Transform* place = space ? space.Get() : GetTransform();
    renderer.Draw(GetMesh(),
                  {.texture = sprites.front()->texture,
                   .blend = glows ? BlendMode::Additive : BlendMode::Normal,
                   .layer = static_cast<std::uint8_t>(GetObject()->GetLayer())},
                  place->GetWorldMatrix());
}
