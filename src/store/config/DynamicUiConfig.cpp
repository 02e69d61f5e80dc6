/*
 * Registers the screen changes for reflection on three levels: one component, one view, and the
 * switch with the list of views.
 */
#include "store/config/DynamicUiConfig.h"

#include "engine/core/Reflect.h"

REFLECT(ComponentPatch) {
    FIELDS(fullName, fields, properties, methods);
}

REFLECT(ViewPatch) {
    FIELDS(root, delayFrames, enables, deletes, disables, addComponents, removeComponents, enableComponents,
           disableComponents);
}

REFLECT(DynamicUiConfig) {
    FIELDS(enable, views);
}
