#include "engine/stage/ParticlePlayer.h"

#include "engine/animation/AnimationStep.h"
#include "engine/core/Clock.h"
#include "engine/core/Layout.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Renderer.h"

static const LayoutTag tag("particles", "ParticlePlayer", nullptr, false);

/// "2 to 4", or one number for both ends.
static const TextForm<ParticleEmitter::Range> rangeText(
    [](void* value, std::string_view text) {
        constexpr std::string_view between = " to ";
        const std::size_t middle = text.find(between);
        const Type& number = TypeOf<float>();
        ParticleEmitter::Range range;
        if (!number.FromText(&range.from, text.substr(0, middle))) return false;
        range.to = range.from;
        if (middle != std::string_view::npos &&
            !number.FromText(&range.to, text.substr(middle + between.size())))
            return false;
        *static_cast<ParticleEmitter::Range*>(value) = range;
        return true;
    },
    [](const void* value) {
        const auto& range = *static_cast<const ParticleEmitter::Range*>(value);
        return fmt::format("{} to {}", range.from, range.to);
    });

REFLECT(ParticleEmitter) {
    FIELDS(rate, burst, duration, limit, area, lifetime, direction, speed, gravity, drag, spin);
    type.AddField("startRotation", &ParticleEmitter::rotation); // for "rotation" is the object's own
    FIELDS(size, sizeOverLife, colorOverLife, sprites);
}
REFLECT(ParticlePlayer, Drawable, ParticleEmitter) {
    FIELD(space).Optional();
    FIELDS(glows);
    METHODS(Play, Stop);
}

void ParticlePlayer::OnEnabled() {
    Drawable::OnEnabled();
    AnimationStep<&ParticlePlayer::Animate>().Add(this);
    Play();
}

void ParticlePlayer::OnDisabled() {
    AnimationStep<&ParticlePlayer::Animate>().Remove(this);
    Drawable::OnDisabled();
    particles.reset();
    mesh.Clear();
}

void ParticlePlayer::Play() {
    // The emitter is a part of this object and ends with the particles.
    particles = std::make_unique<Particles>(
        std::shared_ptr<const ParticleEmitter>(std::shared_ptr<const void>(), this));
}

void ParticlePlayer::Stop() {
    if (particles) particles->Stop();
}

void ParticlePlayer::Animate() {
    if (IsFinished()) return;
    particles->Advance(Clock::Delta(), space ? space->ToLocal(GetTransform()->GetPosition()) : Vec2());
    mesh.Clear();
    particles->Write(mesh);
    Frame::RequestDrawing();
}

void ParticlePlayer::Draw(Renderer& renderer) {
    if (mesh.IsEmpty()) return;
    const Transform* place = space ? space.Get() : GetTransform();
    renderer.Draw(mesh,
                  {.texture = sprites.front()->texture,
                   .blend = glows ? BlendMode::Additive : BlendMode::Normal,
                   .layer = static_cast<std::uint8_t>(GetObject()->GetLayer())},
                  place->GetWorldMatrix());
}
