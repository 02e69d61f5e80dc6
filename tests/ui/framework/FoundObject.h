#pragma once

#include "engine/core/SceneObject.h"

#include <stdexcept>
#include <string>
#include <utility>

/// The result of a search for an object by name. If there's no such object, `*` and `->` throw an exception
/// with the name, so that only the current test fails.
class FoundObject {
public:
    FoundObject(SceneObject* object, std::string name)
        : object(object)
        , name(std::move(name)) {}

    operator SceneObject*() const { return object; }
    SceneObject* operator->() const {
        if (!object) throw std::out_of_range("there is no object \"" + name + "\"");
        return object;
    }
    SceneObject& operator*() const { return *operator->(); }

private:
    SceneObject* object;
    std::string name;
};
