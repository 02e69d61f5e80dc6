/*
 * Waits a frame before the first rebuild and another `delay` seconds before the second, each time
 * the object is activated.
 */
#include "ui/widgets/lists/AutoRebuildLayout.h"

#include "app/util/LayoutUtil.h"
#include "engine/core/Reflect.h"

REFLECT(AutoRebuildLayout, Component) {
    FIELDS(delay);
}

Routine AutoRebuildLayout::RebuildRoutine() {
    co_await NextFrame();
    LayoutUtil::RebuildLayout_ForChildren(this);
    co_await Seconds(delay);
    LayoutUtil::RebuildLayout_ForChildren(this);
}
