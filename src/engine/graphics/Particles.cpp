#include "engine/graphics/Particles.h"

#include "engine/core/Random.h"

#include <utility>

namespace {

/// The value at `share` of a particle's life, which goes from 0 to 1.
template <class T>
T ValueAt(const std::vector<T>& values, float share, const T& otherwise) {
    if (values.empty()) return otherwise;
    const float place = share * float(values.size() - 1);
    const auto index = std::min(std::size_t(place), values.size() - 1);
    return Lerp(values[index], values[std::min(index + 1, values.size() - 1)], place - float(index));
}

float Pick(const ParticleSettings::Range& range) {
    return Random::Float(range.from, range.to);
}

} // namespace

Particles::Particles(std::shared_ptr<const ParticleSettings> settings)
    : settings(std::move(settings)) {}

void Particles::Emit(Vec2 origin, float age) {
    const auto& sprites = settings->sprites;
    if (sprites.empty() || living.size() >= std::size_t(std::max(0, settings->limit))) return;
    Particle particle;
    particle.position = origin + settings->area * Vec2(Pick({-0.5f, 0.5f}), Pick({-0.5f, 0.5f}));
    const float direction = Radians(Pick(settings->direction));
    particle.velocity = Vec2(std::cos(direction), std::sin(direction)) * Pick(settings->speed);
    particle.age = 0;
    particle.lifetime = Pick(settings->lifetime);
    particle.rotation = Pick(settings->rotation);
    particle.spin = Pick(settings->spin);
    particle.size = Pick(settings->size);
    particle.sprite = sprites[std::size_t(Random::Int(0, int(sprites.size())))].get();
    Move(particle, age);
    if (particle.age < particle.lifetime) living.push_back(particle);
}

void Particles::Move(Particle& particle, float seconds) const {
    particle.velocity += settings->gravity * seconds;
    particle.velocity *= std::exp(-settings->drag * seconds);
    particle.position += particle.velocity * seconds;
    particle.rotation += particle.spin * seconds;
    particle.age += seconds;
}

void Particles::Advance(float seconds, Vec2 origin) {
    for (Particle& particle : living) Move(particle, seconds);
    std::erase_if(living, [](const Particle& particle) { return particle.age >= particle.lifetime; });

    const bool isFirst = !hasBegun; // `time` may stay 0 for several frames
    hasBegun = true;
    float emittingSeconds = seconds;
    if (settings->duration > 0) { // otherwise, particles are emitted until Stop
        const float secondsLeft = std::max(0.f, settings->duration - float(time));
        emittingSeconds = std::min(seconds, secondsLeft); // the effect may end during this frame
    }
    time += seconds;
    if (stopped) return;
    if (isFirst) {
        for (int i = 0; i < std::min(settings->burst, settings->limit); ++i) Emit(origin, 0);
    }
    // Particles that became due during the frame start with the age that they have reached by now. After a
    // long pause, no more are created than can exist at once.
    particlesDue = std::min(particlesDue + settings->rate * emittingSeconds, float(settings->limit));
    for (; particlesDue >= 1; particlesDue -= 1) {
        // particlesDue grows by `rate` per second, so this is how long ago it reached 1.
        const float secondsSinceDue = (particlesDue - 1) / settings->rate;
        Emit(origin, std::min(seconds, secondsSinceDue));
    }
}

bool Particles::IsFinished() const {
    const bool isInTime = settings->duration <= 0 || time < settings->duration;
    const bool willEmit = !stopped && (!hasBegun || (settings->rate > 0 && isInTime));
    return living.empty() && !willEmit;
}

void Particles::Write(MeshData& mesh) const {
    const Vec2 flip = {settings->flipX ? -1.f : 1.f, settings->flipY ? -1.f : 1.f};
    for (const Particle& particle : living) {
        const float share = particle.age / particle.lifetime;
        const Color32 color = ValueAt(settings->colorOverLife, share, Color());
        const Vec2 shape = particle.sprite->rect.Size();
        const float size = particle.size * ValueAt(settings->sizeOverLife, share, 1.f);
        const Vec2 half = shape * (size / 2 / std::max(shape.x, shape.y));
        // Places a square with corners at -1 and 1.
        const Affine place = Affine::From(particle.position, particle.rotation, half * flip);
        const Rect uv = particle.sprite->GetUv();
        const Vec2 low = uv.Min(), high = uv.Max();
        mesh.AddQuad({place * Vec2(-1, -1), {low.x, high.y}, color}, {place * Vec2(-1, 1), low, color},
                     {place * Vec2(1, 1), {high.x, low.y}, color}, {place * Vec2(1, -1), high, color});
    }
}
