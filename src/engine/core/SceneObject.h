#pragma once

#include "engine/core/Component.h"
#include "engine/core/RectTransform.h"
#include "engine/core/Type.h"

#include <functional>
#include <limits>
#include <string>
#include <string_view>
#include <vector>

class Scene;

/// A node in the object tree of a scene. It has a name, a position and components, and can be deactivated.
/// The tree owns it, so keep a Ref to it.
class SceneObject final : public Object {
public:
    /// Creates an object as the last child of `parent`, or as a root of the running scene. It gets a
    /// RectTransform if its parent has one.
    static SceneObject* Create(std::string name, SceneObject* parent = nullptr);
    /// The same, but always with a RectTransform.
    static SceneObject* CreateRect(std::string name, SceneObject* parent = nullptr);
    /// Creates an object that doesn't belong to a scene yet. It stays inactive until SetParent or
    /// Scenes::Adopt is called.
    static SceneObject* CreateDetached(std::string name, bool hasRect);

    std::string name;
    std::string tag;

    // The tree
    SceneObject* GetParent() const { return parent; }
    const std::vector<SceneObject*>& GetChildren() const { return children; }
    /// Makes the object the last child of `to`, or a root of the scene if `to` is null. Keeps the position in
    /// the world or, if `keepWorldPlace` is false, the position relative to the parent. If `to` is being
    /// destroyed, this object stays where it is. If it has neither a parent nor a scene, it is destroyed,
    /// since nothing else would free it.
    void SetParent(SceneObject* to, bool keepWorldPlace = true);
    int GetSiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling() { SetSiblingIndex(std::numeric_limits<int>::max()); }
    bool IsBelow(const SceneObject* other) const;
    Scene* GetScene() const { return scene; }
    /// Moves a root to another scene.
    void MoveToScene(Scene& to);
    /// Returns a path such as "Canvas/Shop/window", for messages.
    std::string GetPath() const;

    /// Returns the object at a path of names below this one, such as "HUD/Casting", even if it is inactive.
    SceneObject* Find(std::string_view path) const;

    // Activation
    void SetActive(bool value);
    /// Whether the object itself is set to active.
    bool IsActive() const { return active; }
    /// Whether the object and all objects above it are active.
    bool IsActiveInTree() const { return activeInTree; }

    /// The number of the object's layer, by which cameras and render passes select objects; see LayerNumber.
    int GetLayer() const { return layer; }
    void SetLayer(int number, bool withChildren = false);

    // Position
    Transform* GetTransform() const { return transform; }
    RectTransform* GetRectTransform() const { return rectTransform; }

    // Components. T may be a class or an interface. Searches return the oldest component of an object
    // first. GetComponentInParents starts with this object and goes up; the others visit parents
    // before their children.
    template <class T>
    T* AddComponent() {
        return static_cast<T*>(AddComponent(*TypeOf<T>().AsClass()));
    }
    /// Throws std::invalid_argument if the class isn't a component that can be created.
    Component* AddComponent(const ClassType& type);
    const std::vector<Component*>& GetComponents() const { return components; }

    template <class T>
    T* GetComponent() const {
        for (Component* component : components) {
            if (T* found = component->As<T>()) return found;
        }
        return nullptr;
    }
    template <class T>
    T* GetComponentInChildren(bool withInactive = false) const {
        T* found = nullptr;
        Walk(withInactive, [&](const SceneObject& object) {
            found = object.GetComponent<T>();
            return found != nullptr;
        });
        return found;
    }
    template <class T>
    std::vector<T*> GetComponentsInChildren(bool withInactive = false) const {
        std::vector<T*> all;
        Walk(withInactive, [&](const SceneObject& object) {
            for (Component* component : object.components) {
                if (T* found = component->As<T>()) all.push_back(found);
            }
            return false;
        });
        return all;
    }
    template <class T>
    T* GetComponentInParents() const {
        for (const SceneObject* object = this; object; object = object->parent) {
            if (T* found = object->GetComponent<T>()) return found;
        }
        return nullptr;
    }
    /// Visits this object and everything below it, parents first, until `visitor` returns true. Returns true
    /// in that case.
    bool Walk(bool withInactive, const std::function<bool(SceneObject&)>& visitor) const;

    /// Copies this object and everything below it, and appends "(Clone)" to its name. References and event
    /// bindings to objects in the tree then refer to their copies; all others stay the same. Without a
    /// parent, the copy stays inactive until SetParent or Scenes::Adopt is called.
    SceneObject* Copy(SceneObject* parent) const;

    // Destruction
    /// Destroys the object at the end of the frame.
    void Destroy();
    /// Destroys the object before this call returns. Its memory is freed after the frame.
    void DestroyNow();
    static void DestroyNow(Component* component);
    void DestroyChildren();

    ~SceneObject() override;

private:
    friend struct TreeCopy;
    friend class LayoutBuilder;

    explicit SceneObject(std::string name);

    void Attach(Component* component, const ClassType& type);
    /// The list that contains this object: the parent's children or the scene's roots. Null if there is none.
    std::vector<SceneObject*>* GetSiblings() const;
    /// Makes the object the last child of `newParent`, or the last root of `newScene`. If both are null, only
    /// removes it from where it was.
    void Relocate(SceneObject* newParent, Scene* newScene);
    void SetScene(Scene* to);
    void RefreshActive();
    void MarkDestroying();
    void End();

    SceneObject* parent = nullptr;
    Scene* scene = nullptr;
    std::vector<SceneObject*> children;
    std::vector<Component*> components;
    Transform* transform = nullptr;
    RectTransform* rectTransform = nullptr;
    int layer = 0;
    bool active = true;
    bool activeInTree = false;
    /// Set for a whole tree before its last hooks run. From then on, components can be added, but no objects.
    bool isDestroying = false;
};

/// Returns the number of a layer, from 0 ("Default") to 31. A new name gets the next free number.
int LayerNumber(std::string_view name);

template <class T>
T* Component::As() const {
    constexpr auto notSearched = std::numeric_limits<std::ptrdiff_t>::min();
    constexpr auto notFound = std::numeric_limits<std::ptrdiff_t>::max();
    static std::vector<std::ptrdiff_t> offsets; // of T in a component, by the number of its class
    if (type->number >= offsets.size()) offsets.resize(type->number + 1, notSearched);
    std::ptrdiff_t& offset = offsets[type->number];
    auto* const self = const_cast<Component*>(this);
    char* const start = reinterpret_cast<char*>(self);
    if (offset == notSearched) {
        T* found = dynamic_cast<T*>(self);
        offset = found ? reinterpret_cast<char*>(found) - start : notFound;
    }
    return offset == notFound ? nullptr : reinterpret_cast<T*>(start + offset);
}
template <class T>
T* Component::GetComponent() const {
    return object->GetComponent<T>();
}
template <class T>
T* Component::GetComponentInChildren(bool withInactive) const {
    return object->GetComponentInChildren<T>(withInactive);
}
template <class T>
std::vector<T*> Component::GetComponentsInChildren(bool withInactive) const {
    return object->GetComponentsInChildren<T>(withInactive);
}
template <class T>
T* Component::GetComponentInParents() const {
    return object->GetComponentInParents<T>();
}
