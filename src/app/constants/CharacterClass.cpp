/*
 * Registers the enum's values with the reflection system, so that code such as NameOf can turn a
 * class into its name.
 */
#include "app/constants/CharacterClass.h"

#include "engine/core/Reflect.h"

REFLECT(CharacterClass) {
    VALUES(beast, bug, bird, plant, aquatic, reptile, mech, dawn, dusk, none);
}
