#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Type.h"

#include <map>

/// The core of the event buses of battle and home: listeners by the number of an event, which 0 never is. The
/// payload is whatever the event's author says.
class EventDispatcherBase {
public:
    using Handler = Callback<const Any&>;

    /// A handler that is added twice is called twice.
    void AddListener(int eventId, Handler handler);
    void RemoveListener(int eventId, const Handler& handler);
    void RemoveAllListeners() { listeners.clear(); }

    void Dispatch(int eventId, const Any& payload = {}) const;

private:
    std::map<int, Event<const Any&>> listeners;
};
