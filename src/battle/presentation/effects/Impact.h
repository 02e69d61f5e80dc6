#pragma once

#include "engine/core/Component.h"

/// Makes a hit feel powerful. It is on the same object as a SkillEffect, whose clip calls Strike at the hit.
class Impact : public Component {
public:
    /// Makes the targets flash white, freezes them and the attacker for a moment, and shakes the camera by
    /// this many world units: 0.05 for a light hit, 0.15 for a heavy one. Does nothing if the attack misses.
    void Strike(float shake);
};
