#pragma once

#include "engine/stage/Drawable.h"
#include "engine/stage/ParticlePlayer.h"

/// Particles in the world, sorted among the sprites.
class ParticleRenderer : public Drawable, public ParticlePlayer {
public:
    void Draw(Renderer& renderer) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Step();
};
