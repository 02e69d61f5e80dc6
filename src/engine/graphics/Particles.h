#pragma once

#include "engine/graphics/MeshData.h"
#include "engine/graphics/ParticleSettings.h"

#include <memory>
#include <vector>

/// One running effect: moves the particles of an emitter and writes them as triangles, to be drawn with the
/// texture of the emitter's sprites.
class Particles {
public:
    explicit Particles(std::shared_ptr<const ParticleSettings> settings);

    /// New particles are born at `origin`; those that live stay where they are.
    void Advance(float seconds, Vec2 origin = {});
    void Write(MeshData& mesh) const;

    /// Lets the living end their lives, but no more are born.
    void Stop() { stopped = true; }
    /// Nothing lives and nothing will be born.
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
    float particlesDue = 0; ///< the fraction of a particle that the rate has earned
    bool hasBegun = false;
    bool stopped = false;
};
