#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Type.h"

#include <map>

/// The core of the event buses for battles and for the home: calls listeners by event id. Id 0 is no event
/// and is ignored. Each event defines the type of its payload.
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
