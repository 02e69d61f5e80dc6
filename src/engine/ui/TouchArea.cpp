#include "engine/ui/TouchArea.h"

#include "engine/core/Layout.h"
#include "engine/core/Reflect.h"

// Without the fields of a graphic: in a layout, a widget's colour is meant for what can be seen of it.
REFLECT(TouchArea, Component) {
    FIELDS(isPointerTarget);
}

static const LayoutTag tag("touch-area", "TouchArea");
