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

/// A node of the tree that makes up a scene: a name, a place, a switch and components. The tree owns it; hold
/// a Ref to it.
class SceneObject final : public Object {
public:
    /// Makes an object at the end of the parent's children, or as a root of the running scene. Below one with
    /// a RectTransform it has one too.
    static SceneObject* Create(std::string name, SceneObject* parent = nullptr);
    /// The same with a RectTransform in any case.
    static SceneObject* CreateRect(std::string name, SceneObject* parent = nullptr);
    /// Makes an object that belongs to no scene yet and so sleeps until SetParent or Scenes::Adopt.
    static SceneObject* CreateDetached(std::string name, bool hasRect);

    std::string name;
    std::string tag;

    // The tree
    SceneObject* GetParent() const { return parent; }
    const std::vector<SceneObject*>& GetChildren() const { return children; }
    /// Moves the object below another, at the end of its children, or with none to the scene's roots. It
    /// keeps its place in the world, or its place within the parent. What is ending takes nothing in: a new
    /// object ends with it.
    void SetParent(SceneObject* to, bool keepWorldPlace = true);
    int GetSiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling() { SetSiblingIndex(std::numeric_limits<int>::max()); }
    bool IsBelow(const SceneObject* other) const;
    Scene* GetScene() const { return scene; }
    /// Makes a root a root of another scene.
    void MoveToScene(Scene& to);
    /// "Canvas/Shop/window", for messages.
    std::string GetPath() const;

    /// The child at a path of names such as "HUD/Casting", switched off or not.
    SceneObject* Find(std::string_view path) const;

    // The switch
    void SetActive(bool value);
    /// The object's own switch.
    bool IsActive() const { return active; }
    /// Whether it and all above it are switched on.
    bool IsActiveInTree() const { return activeInTree; }

    /// The number of a layer that cameras and render passes tell apart; see LayerNumber.
    int GetLayer() const { return layer; }
    void SetLayer(int number, bool withChildren = false);

    // The place
    Transform* GetTransform() const { return transform; }
    RectTransform* GetRectTransform() const { return rectTransform; }

    // Components. T may be a class or an interface; look-ups go in the order of creation, parents first.
    template <class T>
    T* AddComponent() {
        return static_cast<T*>(AddComponent(*TypeOf<T>().AsClass()));
    }
    /// Throws std::invalid_argument for a class that is no component.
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
    /// Visits this object and all below it, parents first, until the visitor returns true.
    bool Walk(bool withInactive, const std::function<bool(SceneObject&)>& visitor) const;

    /// A copy of the whole tree below this object, named like it with "(Clone)" appended. References inside
    /// the tree point into the copy, others stay as they are, and what the layout bound is bound alike.
    /// Without a parent the copy sleeps until it gets one.
    SceneObject* Copy(SceneObject* parent) const;

    // The end
    /// At the end of the frame.
    void Destroy();
    /// Before this call returns. The memory stays until the frame has ended.
    void DestroyNow();
    static void DestroyNow(Component* component);
    void DestroyChildren();

    ~SceneObject() override;

private:
    friend struct TreeCopy;
    friend class LayoutBuilder;

    explicit SceneObject(std::string name);

    void Attach(Component* component, const ClassType& type);
    /// The list that it stands in; none when it belongs nowhere.
    std::vector<SceneObject*>* GetSiblings() const;
    /// Puts it at the end of a parent's children, or of a scene's roots, or nowhere.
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
    /// Set for a whole tree before its last hooks run. From there on it only grows, by components.
    bool isDestroying = false;
};

/// The number that stands for a layer's name, from 0 ("Default") to 31. A new name gets the next free one.
int LayerNumber(std::string_view name);

template <class T>
T* Component::As() const {
    constexpr auto notSearched = std::numeric_limits<std::ptrdiff_t>::min();
    constexpr auto notFound = std::numeric_limits<std::ptrdiff_t>::max();
    static std::vector<std::ptrdiff_t> offsets; // from a component to its T, by the class's number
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
