#pragma once

#include "engine/core/Callback.h"

#include <algorithm>
#include <utility>
#include <vector>

/// News for whoever is interested, without sender and receiver knowing each other. A signal is a small record
/// (see Signals.h), and its type is the channel:
///
///     SignalHub::Bind<ProfileNameChanged>(this, &FriendView::OnNameChanged);
///     SignalHub::Emit(ProfileNameChanged{id, name});
///
/// Main thread only; others go through MainThread::Post.
namespace SignalHub {

template <class T>
using Handler = Callback<const T&>;

template <class T>
inline std::vector<Handler<T>> handlers;

/// A handler that is bound twice is called twice.
template <class T>
void Bind(Handler<T> handler) {
    std::erase_if(handlers<T>, [](const Handler<T>& old) { return !old; });
    handlers<T>.push_back(std::move(handler));
}
template <class T, class Owner, class F>
void Bind(Owner* owner, F operation) {
    Bind(Handler<T>(owner, std::move(operation)));
}

template <class T>
void UnBind(const Handler<T>& handler) {
    const auto found = std::ranges::find(handlers<T>, handler);
    if (found != handlers<T>.end()) handlers<T>.erase(found);
}
template <class T, class Owner, class F>
void UnBind(Owner* owner, F operation) {
    UnBind(Handler<T>(owner, std::move(operation)));
}

/// Who was bound last hears it first. Handlers may come and go meanwhile: new ones don't hear this one any
/// more, and neither do those that were unbound. One that throws is logged.
template <class T>
void Emit(const T& signal) {
    const auto called = handlers<T>;
    for (auto handler = called.rbegin(); handler != called.rend(); ++handler) {
        if (std::ranges::find(handlers<T>, *handler) == handlers<T>.end()) continue;
        try {
            (*handler)(signal);
        } catch (...) {
            Log::Exception("A signal's handler failed");
        }
    }
}

} // namespace SignalHub
