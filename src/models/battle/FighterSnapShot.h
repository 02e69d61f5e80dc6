#pragma once

#include "app/constants/CharacterClass.h"

#include <string>

/// A creature as it enters a battle.
struct FighterSnapShot {
    int teamIndex = 0; ///< 0 for the first team, 1 for the second.
    std::string teamId;
    std::string id; ///< Digits, or a name such as "slime-s3" for the computer's own.
    /// What to draw it by when the battle brings the genes itself.
    std::string customGenes;
    CharacterClass characterClass = CharacterClass::none;
    int characterLevel = 0;
    int baseHp = 0;
    int baseSpeed = 0;
    int baseSkill = 0;
    int baseMorale = 0;
    int gearType = 0; ///< 0 none, 1 HP, 2 speed.
    int gearLevel = 0;
};
