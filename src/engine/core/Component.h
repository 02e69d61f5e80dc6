#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Routine.h"

#include <cstdint>
#include <string>
#include <vector>

class RectTransform;
class SceneObject;
class Transform;
struct ClassType;
struct ComponentHooks;

/// A piece of behaviour or picture on a scene object. Made by SceneObject::AddComponent, by layouts and by
/// copying; the object owns it.
///
/// The hooks run in this order. They are protected in every class, so that each component is only asked for
/// those it has. One that throws is logged, and the frame goes on.
///
/// Hooks may change and destroy any part of the tree, their own object too. What tells of a change comes when
/// the change is complete. What has begun to end can't be brought back, and its last hooks run once.
class Component : public Object {
public:
    using Hooks = ComponentHooks;

    ~Component() override;

    SceneObject* GetObject() const { return object; }
    Transform* GetTransform() const;
    /// None when the object has no rectangle.
    RectTransform* GetRectTransform() const;
    const ClassType& GetType() const { return *type; }

    /// The component's own switch.
    void SetEnabled(bool value);
    bool IsEnabled() const { return enabled; }
    /// Whether it is switched on together with its object and all above it.
    bool IsActiveAndEnabled() const { return isActive; }

    /// Starts a routine: its first stretch runs inside this call. It ends with the component, and when the
    /// object is switched off. Nothing starts on an object that is switched off.
    RoutineHandle StartRoutine(Routine routine);
    void StopRoutines();

    /// What a dynamic_cast finds, without its search: where a base or an interface lies is the same in all
    /// components of one class.
    template <class T>
    T* As() const;

    /// The same as on the object.
    template <class T>
    T* GetComponent() const;
    template <class T>
    T* GetComponentInChildren(bool withInactive = false) const;
    template <class T>
    std::vector<T*> GetComponentsInChildren(bool withInactive = false) const;
    template <class T>
    T* GetComponentInParents() const;

protected:
    Component();

    /// Fields were set by a layout or copied. Runs before all else and also while the object is switched off.
    virtual void OnFieldsSet() {}
    /// Once, inside the call that adds the component or copies its template, also when it is disabled. Waits
    /// while the object is switched off. A parent's comes before its children's.
    virtual void OnCreated() {}
    virtual void OnEnabled() {}
    /// Once, in the first frame in which it is enabled, before the others' frames.
    virtual void OnFirstFrame() {}
    virtual void OnFrame() {}
    /// After all frames, routines and tweens.
    virtual void OnLateFrame() {}
    virtual void OnDisabled() {}
    virtual void OnDestroyed() {}

    /// The place in the world may have changed. Told once, until somebody asks for the place again.
    virtual void OnMoved() {}
    /// The rectangle has another size.
    virtual void OnResized() {}
    /// The object or one above it has another parent, or another place among its siblings.
    virtual void OnParentChanged() {}
    virtual void OnChildrenChanged() {}

private:
    friend class CallList;
    friend class SceneObject;
    friend class TreeChange;
    friend struct ComponentHooks;
    friend struct TreeCopy;
    friend class LayoutBuilder;

    /// Brings the state in line with the switches, running the hooks that are due.
    void Refresh();
    /// Runs a hook that tells of a change in the tree.
    void RunChangeHook(unsigned hook);
    void CallChangeHook(unsigned hook);
    void CallHook(void (Component::*hook)(), const char* name);
    bool HasHook(unsigned hook) const { return (hooks & hook) != 0; }
    void End();

    SceneObject* object = nullptr;
    const ClassType* type = nullptr;
    /// The order of creation, which is the order of calls.
    std::uint64_t creationNumber;
    unsigned hooks = 0;
    /// Among the hooks that tell of changes, those that run and those that are due after that.
    unsigned runningHooks = 0;
    unsigned pendingHooks = 0;
    bool enabled = true;
    bool isCreated = false;
    bool isActive = false;
    bool hadFirstFrame = false;
    bool hasRoutines = false;
    /// Set before its last hooks run. Nothing wakes it from there on.
    bool isDestroying = false;
};

/// Which of the costly hooks a class has, found out when it is compiled.
struct ComponentHooks {
    enum : unsigned {
        Frame = 1,
        LateFrame = 2,
        Moved = 4,
        Resized = 8,
        ParentChanged = 16,
        ChildrenChanged = 32,
        FirstFrame = 64,
        /// The object was switched on or off, which concerns every component.
        Switched = 128
    };

    template <class T>
    static constexpr unsigned Of() {
        return Peek<T>::FindHooks();
    }

private:
    template <class Owner>
    static constexpr bool IsOverridden(void (Owner::*)()) {
        return !std::is_same_v<Owner, Component>;
    }

    /// Only a class derived from T may name T's protected hooks.
    template <class T>
    struct Peek : T {
        static constexpr unsigned FindHooks() {
            unsigned found = Switched;
            if (IsOverridden(&Peek::OnFirstFrame)) found |= FirstFrame;
            if (IsOverridden(&Peek::OnFrame)) found |= Frame;
            if (IsOverridden(&Peek::OnLateFrame)) found |= LateFrame;
            if (IsOverridden(&Peek::OnMoved)) found |= Moved;
            if (IsOverridden(&Peek::OnResized)) found |= Resized;
            if (IsOverridden(&Peek::OnParentChanged)) found |= ParentChanged;
            if (IsOverridden(&Peek::OnChildrenChanged)) found |= ChildrenChanged;
            return found;
        }
    };
};
