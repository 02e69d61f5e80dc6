#pragma once

#include "app/constants/CharacterClass.h"

#include <string>

/// A creature as it enters a battle.
struct FighterSnapShot {
    int teamIndex = 0; ///< 0 for the first team, 1 for the second
    std::string teamId;
    std::string id; ///< a number, or a name such as "slime-s3" for creatures that only the computer plays
    /// The genes that determine how it looks, if the battle's data contains them.
    std::string customGenes;
    CharacterClass characterClass = CharacterClass::none;
    int characterLevel = 0;
    int baseHp = 0;
    int baseSpeed = 0;
    int baseSkill = 0;
    int baseMorale = 0;
    int gearType = 0; ///< 1 for HP, 2 for speed, 0 for none or another type
    int gearLevel = 0;
};
