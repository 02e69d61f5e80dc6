#pragma once

#include "engine/stage/ParticlePlayer.h"
#include "engine/ui/Graphic.h"

/// Particles on a canvas, born at the pivot of the rectangle. They look as in the world: one unit of the
/// emitter is 100 of the layout. The pointer doesn't find them.
class ParticleGraphic : public Graphic, public ParticlePlayer {
public:
    ParticleGraphic() { isPointerTarget = false; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void Paint(Painter& painter) override;

private:
    void Step();
    /// From the units in which particles fly to the rectangle's own.
    Affine GetParticlesToRect() const;
};
