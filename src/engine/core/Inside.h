#pragma once

#include "engine/core/SceneObject.h"

/// Returns the component of class T on an object or anywhere below it, even if it is inactive:
///
///     Inside<Label>(*button).SetText("Buy");
///
/// Use it for components that every layout of such an object has. If there is none after all, this throws, as
/// an empty Ref does.
template <class T>
T& Inside(const SceneObject& object) {
    T* found = object.GetComponentInChildren<T>(true);
    if (!found) throw NullRefError(typeid(T));
    return *found;
}
template <class T>
T& Inside(const Component& component) {
    return Inside<T>(*component.GetObject());
}
