#include "app/kit/SingletonComponent.h"

#include "engine/core/Layout.h"
#include "engine/core/Scenes.h"

namespace SingletonDetail {

namespace {

Component* FindOn(const SceneObject& object, const ClassType& type) {
    for (Component* component : object.GetComponents()) {
        if (component->GetType().Is(type)) return component;
    }
    return nullptr;
}

Component* FindInScene(const ClassType& type) {
    Component* found = nullptr;
    Scenes::Walk([&](SceneObject& object) { return (found = FindOn(object, type)) != nullptr; });
    if (!found) Log::Error("Cannot find an object with a {} .  Please add one to the scene.", type.name);
    return found;
}

Component* LoadFromResources(const ClassType& type, std::string_view path) {
    const auto layout = Layout::Get(path);
    SceneObject* object = layout ? layout->Create(nullptr) : nullptr;
    Component* found = object ? FindOn(*object, type) : nullptr;
    if (found) {
        Scenes::Adopt(object);
    } else {
        Log::Error("{} needs a layout \"{}\" whose root is one", type.name, path);
        if (object) object->Destroy();
    }
    return found;
}

Component* Find(const ClassType& type, const SingletonAttribute& attribute) {
    switch (attribute.mode) {
    case SingletonCreateMode::ExistsInScene:
        return FindInScene(type);
    case SingletonCreateMode::LoadedFromResources:
        return LoadFromResources(type, attribute.resourcesLoadPath);
    case SingletonCreateMode::CreateOnNewObject:
        break;
    }
    return SceneObject::Create(type.name + " Singleton")->AddComponent(type);
}

} // namespace

Component* Create(const ClassType& type, const SingletonAttribute& attribute) {
    Component* component = Find(type, attribute);
    if (component && !attribute.destroyOnLoad) Scenes::Keep(component->GetObject());
    return component;
}

} // namespace SingletonDetail
