/*
 * Adds a click event to those inherited from ActiveTrigger.
 */
#include "ui/widgets/triggers/ClickTrigger.h"

#include "engine/core/Reflect.h"

REFLECT(ClickTrigger, ActiveTrigger) {
    FIELDS(onClick);
}
