#include "engine/stage/ParticlePlayer.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Reflect.h"

/// Reads "2 to 4", or one number for both ends.
static const TextForm<ParticleSettings::Range> rangeText(
    [](void* value, std::string_view text) {
        constexpr std::string_view between = " to ";
        const std::size_t middle = text.find(between);
        const Type& number = TypeOf<float>();
        ParticleSettings::Range range;
        if (!number.FromText(&range.from, text.substr(0, middle))) return false;
        range.to = range.from;
        if (middle != std::string_view::npos &&
            !number.FromText(&range.to, text.substr(middle + between.size())))
            return false;
        *static_cast<ParticleSettings::Range*>(value) = range;
        return true;
    },
    [](const void* value) {
        const auto& range = *static_cast<const ParticleSettings::Range*>(value);
        return fmt::format("{} to {}", range.from, range.to);
    });

REFLECT(ParticleSettings) {
    FIELDS(rate, burst, duration, limit, area, lifetime, direction, speed, gravity, drag, spin);
    type.AddField("startRotation", &ParticleSettings::rotation); // because "rotation" is the object's own
    FIELDS(flipX, flipY, size, sizeOverLife, colorOverLife, sprites);
}
REFLECT(ParticlePlayer, ParticleSettings) {
    OPTIONAL(space);
    FIELDS(glows);
    METHODS(Play, Stop);
}

/// All particles are drawn in one call, with the texture of the first sprite. Sprites of other textures would
/// show unrelated parts of it, so they are removed.
void ParticlePlayer::KeepToOneSheet() {
    if (sprites.empty()) return;
    const auto first = sprites.front();
    const auto isElsewhere = [&](const auto& sprite) { return sprite->texture != first->texture; };
    const std::size_t removed = std::erase_if(sprites, isElsewhere);
    if (removed > 0)
        Log::Error("Particles can't mix sheets: only those on the sheet of {} are shown", first->name);
}

void ParticlePlayer::Play() {
    KeepToOneSheet();
    // This object is its own settings. It outlives the particles, so the pointer to the settings
    // needn't own anything.
    particles = std::make_unique<Particles>(
        std::shared_ptr<const ParticleSettings>(std::shared_ptr<const void>(), this));
}

void ParticlePlayer::Stop() {
    if (particles) particles->Stop();
}

void ParticlePlayer::Clear() {
    particles.reset();
    mesh.Clear();
}

bool ParticlePlayer::Animate(Vec2 origin) {
    if (IsFinished()) return false;
    particles->Advance(Clock::Delta(), origin);
    mesh.Clear();
    particles->Write(mesh);
    return true;
}
