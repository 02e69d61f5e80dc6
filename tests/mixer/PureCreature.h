#pragma once

#include "models/creatures/VexoBodyStructure.h"

/// A creature with the first body and the first colour. All its parts have its own class and this number.
inline VexoBodyStructure PureCreature(CharacterClass characterClass, int number) {
    VexoBodyStructure body;
    body.characterClass = characterClass;
    body.body[0] = body.primaryColors[0] = 1;
    for (VexoPartStructure& part : body.parts) part.groups[0] = {characterClass, number};
    return body;
}
