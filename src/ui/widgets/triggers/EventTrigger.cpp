/*
 * Forwards each pointer event to its own list of listeners.
 */
#include "ui/widgets/triggers/EventTrigger.h"

#include "engine/core/Reflect.h"

REFLECT(EventTrigger, Component) {
    FIELDS(onPointerEnter, onPointerExit, onPointerDown, onPointerUp);
}

void EventTrigger::AddEntry(Kind kind, Callback<> action) {
    // Has to keep the order of Kind, whose value is the index.
    Event<>* const events[] = {&onPointerEnter, &onPointerExit, &onPointerDown, &onPointerUp};
    events[static_cast<std::size_t>(kind)]->Add(std::move(action));
}
