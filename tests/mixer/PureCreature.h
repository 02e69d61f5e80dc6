#pragma once

#include "models/creatures/VexoBodyStructure.h"

/// A creature of the first body and colour whose parts are all of its own class and have this number.
inline VexoBodyStructure PureCreature(CharacterClass characterClass, int number) {
    VexoBodyStructure body;
    body.characterClass = characterClass;
    body.body[0] = body.primaryColors[0] = 1;
    for (VexoPartStructure& part : body.parts) part.groups[0] = {characterClass, number};
    return body;
}
