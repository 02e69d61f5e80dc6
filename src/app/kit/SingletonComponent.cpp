/*
 * Finds or creates the instance for SingletonComponent, whose TouchInstance calls Create. Create
 * tries the attribute's modes in order and takes the first component it gets: one in a scene, one
 * on the root of a layout, or a new one on its own object. Modes that fail leave their reason in a
 * shared text, which is logged only if no mode succeeds.
 */
#include "app/kit/SingletonComponent.h"

#include "engine/core/Layout.h"
#include "engine/core/Scenes.h"

#include <fmt/format.h>

namespace SingletonDetail {

namespace {

// Looks only at the object itself, not at its children, and returns the first match in component
// order.
Component* FindOn(const SceneObject& object, const ClassType& type) {
    for (Component* component : object.GetComponents()) {
        if (component->GetType().Is(type)) return component;
    }
    return nullptr;
}

// Each of these finds or creates the component, or returns null and stores the reason in `problem`.

Component* FindInScene(const ClassType& type, std::string& problem) {
    Component* found = nullptr;
    Scenes::Walk([&](SceneObject& object) {
        found = FindOn(object, type);
        return found != nullptr; // true ends the search
    });
    if (!found)
        problem = fmt::format("Cannot find an object with a {} .  Please add one to the scene.", type.name);
    return found;
}

Component* LoadFromResources(const ClassType& type, std::string_view path, std::string& problem) {
    const auto layout = Layout::Get(path);
    // A missing layout leaves `object` null, which then ends in the same error as a layout without
    // the component.
    SceneObject* object = layout ? layout->Create(nullptr) : nullptr;
    Component* found = object ? FindOn(*object, type) : nullptr;
    if (found) {
        // Only an object that has the component is handed to the scenes; otherwise it is destroyed
        // below, so that a failed attempt leaves nothing behind.
        Scenes::Adopt(object);
    } else {
        problem = fmt::format("Can't create {0}: layout \"{1}\" is missing or has no {0} on its root",
                              type.name, path);
        if (object) object->Destroy();
    }
    return found;
}

Component* FindOrCreate(SingletonCreateMode mode, const ClassType& type, std::string_view path,
                        std::string& problem) {
    switch (mode) {
    case SingletonCreateMode::ExistsInScene:
        return FindInScene(type, problem);
    case SingletonCreateMode::LoadedFromResources:
        return LoadFromResources(type, path, problem);
    case SingletonCreateMode::CreateOnNewObject:
        // Leaves the switch to create the object below; this mode needs neither `path` nor
        // `problem`.
        break;
    }
    return SceneObject::Create(type.name + " Singleton")->AddComponent(type);
}

} // namespace

Component* Create(const ClassType& type, const SingletonAttribute& attribute) {
    std::string problem;
    // With {ExistsInScene, CreateOnNewObject}, a new object is made only if the search finds
    // nothing.
    for (const SingletonCreateMode mode : attribute.mode.InOrder()) {
        Component* instance = FindOrCreate(mode, type, attribute.resourcesLoadPath, problem);
        if (!instance) continue;
        // Applies to the whole object, so other components on it outlive the scene as well.
        if (!attribute.destroyOnLoad) Scenes::Keep(instance->GetObject());
        return instance;
    }
    // Each failing mode overwrites the text, so this is the reason of the last one tried.
    Log::Error("{}", problem);
    return nullptr;
}

} // namespace SingletonDetail
