#include "models/creatures/VexoData.h"

#include "engine/core/Reflect.h"

REFLECT(VexoData) {
    FIELDS(id, genes, partIds, hp, speed, skill, morale);
    FIELD(characterClass).Key("class");
}
