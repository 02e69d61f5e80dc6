#pragma once

#include "engine/core/Transform.h"
#include "engine/graphics/Particles.h"

/// Particles that are born where an object is. ParticleRenderer shows them in the world and ParticleGraphic
/// on a canvas; who starts and stops them asks an object for this class and needn't know which. Layouts write
/// down the emitter in the tag itself:
///
///     <particles sprites="effects/spark" burst="12" speed="2 to 4" lifetime="0.2 to 0.5" size="0.2 to 0.4"/>
///
/// All sprites have to be on the same sheet. They begin whenever the object is switched on, and the emitter
/// may not change from then until the next Play.
class ParticlePlayer : public ParticleSettings {
public:
    virtual ~ParticlePlayer() = default;

    /// The object in whose space particles fly once they are born, such as an effect's root for a trail.
    /// Without one they go along with their own.
    Ref<Transform> space;
    /// Adds light instead of covering.
    bool glows = false;

    void Play();
    /// No more are born; the living end their lives.
    void Stop();
    bool IsFinished() const { return !particles || particles->IsFinished(); }

protected:
    /// Moves time on by this frame, with new particles at this place in their space; to be called in the
    /// animation step. False when nothing has changed.
    bool Animate(Vec2 origin);
    /// Takes all away.
    void Clear();

    /// What is alive, in the space in which it flies. All of it has one texture.
    const MeshData& GetMesh() const { return mesh; }

private:
    void KeepToOneSheet();

    std::unique_ptr<Particles> particles;
    MeshData mesh;
};
