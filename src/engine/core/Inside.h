#pragma once

#include "engine/core/SceneObject.h"

/// Returns the component of class T on an object or anywhere below it, even if it is inactive:
///
///     Inside<Label>(*button).SetText("Buy");
///
/// Use it only if every layout of such an object has the component. If it is missing, this
/// throws a NullRefError.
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
