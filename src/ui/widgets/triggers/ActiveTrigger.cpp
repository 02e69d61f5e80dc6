/*
 * Gives reflection access to the events for activation and deactivation.
 */
#include "ui/widgets/triggers/ActiveTrigger.h"

#include "engine/core/Reflect.h"

REFLECT(ActiveTrigger, Component) {
    FIELDS(onEnable, onDisable);
}
