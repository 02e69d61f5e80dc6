#include "ui/widgets/ActiveTrigger.h"

#include "engine/core/Reflect.h"

REFLECT(ActiveTrigger, Component) {
    FIELDS(onEnable, onDisable);
}
