#pragma once

#include "models/battle/FighterSnapShot.h"

/// A creature at one moment of a battle.
struct FighterInfo : FighterSnapShot {
    int position = 0; ///< In its team, from 0
    int hp = 0;
    int lastStandTurns = 0;

    bool IsInLastStand() const { return lastStandTurns > 0; }
    bool IsAlive() const { return hp > 0 || IsInLastStand(); }
};
