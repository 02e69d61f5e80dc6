#pragma once

#include "engine/core/SceneObject.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>

/// A set of object trees that are created and destroyed together.
class Scene {
public:
    explicit Scene(std::string name)
        : name(std::move(name)) {}

    const std::string& GetName() const { return name; }
    const std::vector<SceneObject*>& GetRoots() const { return roots; }

private:
    friend class SceneObject;

    std::string name;
    std::vector<SceneObject*> roots;
};

/// A scene that is being loaded.
class SceneLoad : public Object {
public:
    /// From 0 to 1. Stays at 0.9 until activation is allowed.
    float GetProgress() const { return progress; }
    /// Also true after an error, which is logged. If the layout can't be read, the old scene stays. If an
    /// error occurs while the objects are created, the new scene is incomplete.
    bool IsDone() const { return isDone; }
    /// While this is false, the scene's files are read, but its objects aren't created.
    bool allowActivation = true;

private:
    friend struct SceneLoader;
    float progress = 0;
    bool isDone = false;
};

/// The running scene, the objects that outlive scenes, and the change from one scene to the next.
namespace Scenes {

/// The scene in which new objects are created. Its name is set before its objects are created.
Scene& GetActive();
const std::string& GetActiveName();

bool Exists(std::string_view name);

/// Replaces the running scene in the next frame, or in this one if it hasn't finished processing input.
/// Returns false if there is no scene of this name.
bool Load(const std::string& name);
/// Loads a scene over several frames while the old one keeps running. Returns null if there is no scene
/// of this name. If another scene is requested before this one is ready, this load is dropped, and
/// IsDone stays false.
std::shared_ptr<SceneLoad> LoadAsync(const std::string& name);

/// Creates the first scene, and runs the StartHooks before and after that.
void Start(const std::string& name);

/// A function that runs once at the start, before or after the first scene's objects are created.
struct StartHook {
    enum When { BeforeFirstScene, AfterFirstScene };
    StartHook(When when, void (*action)());
};

/// Registers a scene that is built by code, or removes it if `build` is empty. All other scenes are layouts
/// in the folder "scenes".
void Add(std::string name, std::function<void()> build);

/// Raised with the name of a scene after its objects have been created.
extern Event<const std::string&> onLoaded;

/// Lets a root object outlive its scene.
void Keep(SceneObject* object);
/// Makes a detached object a root of the running scene.
void Adopt(SceneObject* object);

/// Visits all active objects, the kept ones last, until `visitor` returns true. Returns true in that case.
bool Walk(const std::function<bool(SceneObject&)>& visitor);

/// Returns the first active object with this name. `path` may also have several names, such as "HUD/Casting".
SceneObject* Find(std::string_view path);

template <class T>
T* FindComponent() {
    T* found = nullptr;
    Walk([&](SceneObject& object) {
        found = object.GetComponent<T>();
        return found != nullptr;
    });
    return found;
}
template <class T>
std::vector<T*> FindComponents() {
    std::vector<T*> all;
    Walk([&](SceneObject& object) {
        for (Component* component : object.GetComponents()) {
            if (T* found = component->As<T>()) all.push_back(found);
        }
        return false;
    });
    return all;
}

} // namespace Scenes
