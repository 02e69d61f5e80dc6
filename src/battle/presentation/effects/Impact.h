#pragma once

#include "engine/core/Component.h"

/// Lets a blow be felt. It stands beside a SkillEffect, whose clip calls Strike at the hit.
class Impact : public Component {
public:
    /// The targets flash white, they and the attacker stand still for a moment, and the world's camera shakes
    /// by so many units: 0.05 for a light blow, 0.15 for a heavy one. Nothing of it on a miss.
    void Strike(float shake);
};
