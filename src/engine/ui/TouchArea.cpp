#include "engine/ui/TouchArea.h"

#include "engine/core/Layout.h"
#include "engine/core/Reflect.h"

// Leaves out the fields of Graphic, because a layout's `color` is meant for the visible parts of a widget.
REFLECT(TouchArea, Component) {
    FIELDS(isPointerTarget);
}

static const LayoutTag tag("touch-area", "TouchArea");
