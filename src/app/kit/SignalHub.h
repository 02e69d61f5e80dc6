#pragma once

#include "engine/core/Callback.h"

#include <algorithm>
#include <utility>
#include <vector>

/// Sends signals to all interested receivers, without sender and receiver knowing each other. A signal is a
/// small record (see Signals.h), and its type is the channel:
///
///     SignalHub::Bind<ProfileNameChanged>(this, &FriendView::OnNameChanged);
///     SignalHub::Emit(ProfileNameChanged{id, name});
///
/// Only for the main thread; from other threads, use MainThread::Post.
namespace SignalHub {

template <class T>
using Handler = Callback<const T&>;

template <class T>
struct Subscriber {
    Handler<T> handler;
    bool isOnce = false;
    bool operator==(const Subscriber&) const = default;
};
template <class T>
inline std::vector<Subscriber<T>> subscribers;

/// A handler that is bound twice is called twice.
template <class T>
void Bind(Handler<T> handler, bool isOnce = false) {
    std::erase_if(subscribers<T>, [](const Subscriber<T>& old) { return !old.handler; });
    subscribers<T>.push_back({std::move(handler), isOnce});
}
template <class T, class Owner, class F>
void Bind(Owner* owner, F operation) {
    Bind(Handler<T>(owner, std::move(operation)));
}
/// Binds a handler that is only called for the next signal.
template <class T, class Owner, class F>
void BindOnce(Owner* owner, F operation) {
    constexpr bool isOnce = true;
    Bind(Handler<T>(owner, std::move(operation)), isOnce);
}

template <class T>
void UnBind(const Handler<T>& handler) {
    for (const bool isOnce : {false, true}) {
        const auto found = std::ranges::find(subscribers<T>, Subscriber<T>{handler, isOnce});
        if (found != subscribers<T>.end()) subscribers<T>.erase(found);
    }
}
template <class T, class Owner, class F>
void UnBind(Owner* owner, F operation) {
    UnBind(Handler<T>(owner, std::move(operation)));
}

/// Calls the handlers, starting with the one that was bound last. Handlers may bind and unbind others: new
/// ones don't get this signal, and unbound ones aren't called any more. Exceptions are logged.
template <class T>
void Emit(const T& signal) {
    const auto called = subscribers<T>;
    for (auto one = called.rbegin(); one != called.rend(); ++one) {
        const auto found = std::ranges::find(subscribers<T>, *one);
        if (found == subscribers<T>.end()) continue;
        if (one->isOnce) subscribers<T>.erase(found);
        try {
            one->handler(signal);
        } catch (...) {
            Log::Exception("A signal's handler failed");
        }
    }
}

} // namespace SignalHub
