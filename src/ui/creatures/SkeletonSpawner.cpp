/*
 * Registers the shared material's field for reflection; there is no other behaviour.
 */
#include "ui/creatures/SkeletonSpawner.h"

#include "engine/core/Reflect.h"
#include "engine/graphics/Material.h"

REFLECT(SkeletonSpawner, Component) {
    FIELDS(materialPropertySource);
}
