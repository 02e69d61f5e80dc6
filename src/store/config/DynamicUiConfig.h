#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Json.h"

#include <string>
#include <vector>

/// Creates or changes a component. The keys are the names of its members.
struct ComponentPatch {
    std::string fullName;
    OrderedMap<std::string, Json> fields;
    OrderedMap<std::string, Json> properties;
    OrderedMap<std::string, std::vector<Json>> methods; ///< with their arguments
};

/// Changes to one view or scene object. The objects in it are identified by their paths.
struct ViewPatch {
    std::string root;
    int delayFrames = 0;
    std::vector<std::string> enables;
    std::vector<std::string> deletes;
    std::vector<std::string> disables;
    OrderedMap<std::string, ComponentPatch> addComponents;
    // The values are type names.
    OrderedMap<std::string, std::string> removeComponents;
    OrderedMap<std::string, std::string> enableComponents;
    OrderedMap<std::string, std::string> disableComponents;
};

/// Changes that the remote configuration makes to screens, without a new version of the client
struct DynamicUiConfig {
    bool enable = true;
    std::vector<ViewPatch> views;
};
