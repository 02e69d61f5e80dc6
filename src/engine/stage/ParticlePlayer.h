#pragma once

#include "engine/core/Transform.h"
#include "engine/graphics/Particles.h"

/// Particles that are created at an object. ParticleRenderer shows them in the world, and ParticleGraphic on
/// a canvas. Code that starts and stops them asks an object for this class and needn't know which of the two
/// it has. Layouts write the settings in the tag itself:
///
///     <particles sprites="effects/spark" burst="12" speed="2 to 4" lifetime="0.2 to 0.5" size="0.2 to 0.4"/>
///
/// All sprites must be on the same sheet. The particles start whenever the object is activated. After that,
/// the settings mustn't change until the next Play.
class ParticlePlayer : public ParticleSettings {
public:
    virtual ~ParticlePlayer() = default;

    /// The object in whose space existing particles move, such as an effect's root for a trail. If it is
    /// null, they move along with their own object.
    Ref<Transform> space;
    /// Adds light instead of covering what is behind.
    bool glows = false;

    void Play();
    /// Creates no more particles. The existing ones live to their end.
    void Stop();
    bool IsFinished() const { return !particles || particles->IsFinished(); }

protected:
    /// Advances the particles by this frame. New ones start at `origin`, which is in their space. Call this
    /// in the animation step. Returns false if nothing has changed.
    bool Animate(Vec2 origin);
    /// Removes all particles.
    void Clear();

    /// The existing particles, in the space in which they move. All of them have the same texture.
    const MeshData& GetMesh() const { return mesh; }

private:
    void KeepToOneSheet();

    std::unique_ptr<Particles> particles;
    MeshData mesh;
};
