#pragma once

#include "battle/net/state/IStateNode.h"
#include "battle/net/state/StateReader.h"
#include "engine/core/Callback.h"

#include <memory>
#include <type_traits>
#include <vector>

// Shared by fields and lists

template <class T>
inline constexpr bool IsStateNode = std::is_base_of_v<IStateNode, T>;

/// How a field or list stores a T: numbers and flags by value, nodes and lists as shared pointers.
template <class T>
using StateValue = std::conditional_t<IsStateNode<T>, std::shared_ptr<T>, T>;

template <class T>
StateValue<T> ReadStateValue(StateReader& reader, const StatePath& path) {
    if constexpr (IsStateNode<T>) {
        return T::Deserialize(reader, path);
    } else if constexpr (std::is_same_v<T, bool>) {
        return reader.ReadVarBool();
    } else {
        return reader.ReadVarInt();
    }
}

template <class... Args>
void NotifyListeners(const std::vector<Callback<Args...>>& listeners, std::type_identity_t<Args>... args) {
    // Uses an index instead of iterators, since a listener may add another one.
    for (std::size_t i = 0; i < listeners.size(); i++) listeners[i](args...);
}
