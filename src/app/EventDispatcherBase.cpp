/*
 * Creates the event of an id when its first listener is added. Removing and dispatching look the
 * id up with find, so an id without an entry is skipped and gets none.
 */
#include "app/EventDispatcherBase.h"

void EventDispatcherBase::AddListener(int eventId, Handler handler) {
    if (eventId != 0 && handler) listeners[eventId].Add(std::move(handler));
}

void EventDispatcherBase::RemoveListener(int eventId, const Handler& handler) {
    const auto found = listeners.find(eventId);
    if (found != listeners.end()) found->second.Remove(handler);
}

void EventDispatcherBase::Dispatch(int eventId, const Any& payload) const {
    const auto found = listeners.find(eventId);
    if (found != listeners.end()) found->second(payload);
}
