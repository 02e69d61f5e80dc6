#pragma once

#include "engine/core/SceneObject.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>

/// A set of object trees that come and go together.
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

/// A scene on its way.
class SceneLoad : public Object {
public:
    /// From 0 to 1. Stays just below 1 while the scene is held back.
    float GetProgress() const { return progress; }
    /// Also when the scene's file has a mistake: then the log says which, and the old scene is still there.
    bool IsDone() const { return isDone; }
    /// While false, everything is fetched but the scene's objects don't come into being.
    bool allowActivation = true;

private:
    friend struct SceneLoader;
    float progress = 0;
    bool isDone = false;
};

/// The running scene, the objects that outlive scenes, and the change from one scene to the next.
namespace Scenes {

/// The scene in which new objects are made. Its name is right before its objects are created.
Scene& GetActive();
const std::string& GetActiveName();

/// Whether there is a scene of that name.
bool Exists(std::string_view name);

/// Replaces the running scene at the start of the next frame. False when there is none of that name.
bool Load(const std::string& name);
/// Loads over several frames while the old scene goes on. None when there is no scene of that name. The load
/// lives until the scene after next.
std::shared_ptr<SceneLoad> LoadSlowly(const std::string& name);

/// Runs the load hooks around the first scene's creation.
void Start(const std::string& name);

/// What runs once at the start of the program, before or after the first scene's objects are created.
struct StartHook {
    enum When { BeforeFirstScene, AfterFirstScene };
    StartHook(When when, void (*action)());
};

/// Makes a scene known that is built by code. All others, and one without `build`, are layouts in "scenes/".
void Add(std::string name, std::function<void()> build);

/// Raised after a scene's objects were created, with its name.
extern Event<const std::string&> onLoaded;

/// Keeps an object, which must be a root, over changes of scenes.
void Keep(SceneObject* object);
/// Puts a detached object among the roots of the running scene.
void Adopt(SceneObject* object);

/// Visits all objects that are switched on, kept ones last, until the visitor returns true.
bool Walk(const std::function<bool(SceneObject&)>& visitor);

/// The first object that is switched on, by name or by a path from a root.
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
