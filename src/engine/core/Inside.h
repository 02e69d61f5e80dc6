#pragma once

#include "engine/core/SceneObject.h"

/// The component of that class that an object has on it or below it, switched off or not:
///
///     Inside<Label>(*button).SetText("Buy");
///
/// For what every layout of such an object has. Where it is missing after all, this throws, as a Ref does.
template <class T>
T& Inside(const SceneObject& object) {
    T* found = object.GetComponentInChildren<T>(true);
    if (!found) throw NoneError(typeid(T));
    return *found;
}
template <class T>
T& Inside(const Component& component) {
    return Inside<T>(*component.GetObject());
}
