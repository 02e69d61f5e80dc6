#pragma once

#include "engine/stage/ParticlePlayer.h"
#include "engine/ui/Graphic.h"

/// Particles on a canvas, emitted from the rectangle's pivot and sized as in the world: one world unit is 100
/// layout units. They ignore the pointer.
class ParticleGraphic : public Graphic, public ParticlePlayer {
public:
    ParticleGraphic() { isPointerTarget = false; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void Paint(Painter& painter) override;

private:
    void Step();
    /// Transforms the space in which the particles fly to the rectangle's own units.
    Affine GetParticlesToRect() const;
};
