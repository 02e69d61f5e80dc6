#include "engine/graphics/Particles.h"

#include "engine/core/Random.h"

#include <utility>

namespace {

/// The value at `share` of a life.
template <class T>
T At(const std::vector<T>& values, float share, const T& otherwise) {
    if (values.empty()) return otherwise;
    const float place = share * float(values.size() - 1);
    const auto index = std::min(std::size_t(place), values.size() - 1);
    return Lerp(values[index], values[std::min(index + 1, values.size() - 1)], place - float(index));
}

float Pick(const ParticleSettings::Range& range) {
    return Random::Float(range.from, range.to);
}

} // namespace

Particles::Particles(std::shared_ptr<const ParticleSettings> emitter)
    : emitter(std::move(emitter)) {}

void Particles::Emit(Vec2 origin, float age) {
    const auto& sprites = emitter->sprites;
    if (sprites.empty() || living.size() >= std::size_t(std::max(0, emitter->limit))) return;
    Particle particle;
    particle.position = origin + emitter->area * Vec2(Pick({-0.5f, 0.5f}), Pick({-0.5f, 0.5f}));
    const float direction = Radians(Pick(emitter->direction));
    particle.velocity = Vec2(std::cos(direction), std::sin(direction)) * Pick(emitter->speed);
    particle.age = 0;
    particle.lifetime = Pick(emitter->lifetime);
    particle.rotation = Pick(emitter->rotation);
    particle.spin = Pick(emitter->spin);
    particle.size = Pick(emitter->size);
    particle.sprite = sprites[std::size_t(Random::Int(0, int(sprites.size())))].get();
    Move(particle, age);
    if (particle.age < particle.lifetime) living.push_back(particle);
}

void Particles::Move(Particle& particle, float seconds) const {
    particle.velocity += emitter->gravity * seconds;
    particle.velocity *= std::exp(-emitter->drag * seconds);
    particle.position += particle.velocity * seconds;
    particle.rotation += particle.spin * seconds;
    particle.age += seconds;
}

void Particles::Advance(float seconds, Vec2 origin) {
    for (Particle& particle : living) Move(particle, seconds);
    std::erase_if(living, [](const Particle& particle) { return particle.age >= particle.lifetime; });

    const bool isFirst = !std::exchange(hasBegun, true); // not by the time, which may stand still
    const float left = emitter->duration > 0 ? std::max(0.f, emitter->duration - float(time)) : seconds;
    time += seconds;
    if (stopped) return;
    if (isFirst) {
        for (int i = 0; i < std::min(emitter->burst, emitter->limit); ++i) Emit(origin, 0);
    }
    // Those born during a long frame have already moved for a part of it. After a pause only the youngest
    // that may live at once are worth the work.
    owed = std::min(owed + emitter->rate * std::min(seconds, left), float(emitter->limit));
    for (; owed >= 1; owed -= 1) Emit(origin, std::min(seconds, (owed - 1) / emitter->rate));
}

bool Particles::IsFinished() const {
    const bool emits =
        !stopped &&
        (!hasBegun || (emitter->rate > 0 && (emitter->duration <= 0 || time < emitter->duration)));
    return living.empty() && !emits;
}

void Particles::Write(MeshData& mesh) const {
    const Vec2 flip = {emitter->flipX ? -1.f : 1.f, emitter->flipY ? -1.f : 1.f};
    for (const Particle& particle : living) {
        const float share = particle.age / particle.lifetime;
        const Color32 color = At(emitter->colorOverLife, share, Color());
        const Vec2 shape = particle.sprite->rect.Size();
        const float size = particle.size * At(emitter->sizeOverLife, share, 1.f);
        const Vec2 half = shape * (size / 2 / std::max(shape.x, shape.y));
        const Affine place = Affine::From(particle.position, particle.rotation, half * flip);
        const Rect uv = particle.sprite->GetUv();
        const Vec2 low = uv.Min(), high = uv.Max();
        mesh.AddQuad({place * Vec2(-1, -1), {low.x, high.y}, color}, {place * Vec2(-1, 1), low, color},
                     {place * Vec2(1, 1), {high.x, low.y}, color}, {place * Vec2(1, -1), high, color});
    }
}
