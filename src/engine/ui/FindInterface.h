#pragma once

#include "engine/core/Component.h"

#include <unordered_map>

/// A dynamic_cast for layouts, which ask each component for its interfaces over and over: where an interface
/// lies is the same in all components of one class.
template <class Interface>
Interface* FindInterface(Component& component) {
    constexpr std::ptrdiff_t none = -1;
    static std::unordered_map<const ClassType*, std::ptrdiff_t> places;
    const auto [place, isNew] = places.try_emplace(&component.GetType(), none);
    char* const start = reinterpret_cast<char*>(&component);
    if (isNew) {
        if (auto* found = dynamic_cast<Interface*>(&component))
            place->second = reinterpret_cast<char*>(found) - start;
    }
    return place->second == none ? nullptr : reinterpret_cast<Interface*>(start + place->second);
}
