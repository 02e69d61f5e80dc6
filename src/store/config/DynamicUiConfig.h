#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Json.h"

#include <string>
#include <vector>

/// How a component is made or changed, by the names of its members.
struct ComponentPatch {
    std::string fullName;
    OrderedMap<std::string, Json> fields;
    OrderedMap<std::string, Json> properties;
    OrderedMap<std::string, std::vector<Json>> methods; ///< With their arguments.
};

/// Changes of one view or scene object, by the paths of the objects in it.
struct ViewPatch {
    std::string root;
    int delayFrames = 0;
    std::vector<std::string> enables;
    std::vector<std::string> deletes;
    std::vector<std::string> disables;
    OrderedMap<std::string, ComponentPatch> addComponents;
    // By type name.
    OrderedMap<std::string, std::string> removeComponents;
    OrderedMap<std::string, std::string> enableComponents;
    OrderedMap<std::string, std::string> disableComponents;
};

/// Changes of screens without a new version of the client.
struct DynamicUiConfig {
    bool enable = true;
    std::vector<ViewPatch> views;
};
