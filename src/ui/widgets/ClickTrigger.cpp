#include "ui/widgets/ClickTrigger.h"

#include "engine/core/Reflect.h"

REFLECT(ClickTrigger, ActiveTrigger) {
    FIELDS(onClick);
}
