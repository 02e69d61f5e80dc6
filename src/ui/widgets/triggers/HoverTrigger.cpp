/*
 * Turns changes of the hover state into two events. Disabling forgets the hover silently, so
 * onHoverExit isn't raised for it.
 */
#include "ui/widgets/triggers/HoverTrigger.h"

#include "engine/core/Reflect.h"

REFLECT(HoverTrigger, ActiveTrigger) {
    FIELDS(onHoverEnter, onHoverExit);
}

void HoverTrigger::OnHoverChanged(bool isHovered) {
    if (isHovered) {
        onHoverEnter();
    } else {
        onHoverExit();
    }
}

void HoverTrigger::OnDisabled() {
    ForgetHover();
    ActiveTrigger::OnDisabled();
}
