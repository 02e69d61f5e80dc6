#pragma once

#include "engine/graphics/MeshData.h"
#include "engine/graphics/ParticleSettings.h"

#include <memory>
#include <vector>

/// A running particle effect. Moves its particles and writes them as triangles, to be drawn with the texture
/// of the settings' sprites.
class Particles {
public:
    explicit Particles(std::shared_ptr<const ParticleSettings> settings);

    /// Advances by this many seconds. New particles start at `origin`; existing ones don't follow it.
    void Advance(float seconds, Vec2 origin = {});
    void Write(MeshData& mesh) const;

    /// Creates no more particles. The existing ones live to their end.
    void Stop() { stopped = true; }
    /// Whether there are no particles and none will be created.
    bool IsFinished() const;
    int GetCount() const { return int(living.size()); }

private:
    struct Particle {
        Vec2 position;
        Vec2 velocity;
        float age;
        float lifetime;
        float rotation;
        float spin;
        float size;
        const Sprite* sprite;
    };

    void Emit(Vec2 origin, float age);
    void Move(Particle& particle, float seconds) const;

    std::shared_ptr<const ParticleSettings> settings;
    std::vector<Particle> living;
    double time = 0;
    float particlesDue = 0; ///< how much of the next particle has become due
    bool hasBegun = false;
    bool stopped = false;
};
