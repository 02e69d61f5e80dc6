#pragma once

#include "engine/graphics/Particles.h"
#include "engine/stage/Drawable.h"

/// Particles in the world, born where the object is. Layouts write down the emitter in the tag itself:
///
///     <particles sprites="effects/spark" burst="12" speed="2 to 4" lifetime="0.2 to 0.5" size="0.2 to 0.4"/>
///
/// They begin whenever the object is switched on, and the emitter may not change from then until the next
/// Play.
class ParticlePlayer : public Drawable, public ParticleEmitter {
public:
    /// The object in whose space particles fly once they are born, such as an effect's root for a trail.
    /// Without one they go along with their own.
    Ref<Transform> space;
    /// Adds light instead of covering.
    bool glows = false;

    void Play();
    /// No more are born; the living end their lives.
    void Stop();
    bool IsFinished() const { return !particles || particles->IsFinished(); }

    void Draw(Renderer& renderer) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend Reflection;
    void Animate();

    std::unique_ptr<Particles> particles;
    MeshData mesh;
};
