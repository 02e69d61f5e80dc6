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

/// Gives a scene object behaviour, or something to draw. Components are added by SceneObject::AddComponent,
/// by layouts and by copying an object, and the object owns them.
///
/// Override the hooks below to react to events. They are listed in the order in which they run. Don't make an
/// override private: ComponentHooks has to see which hooks a class overrides, so that only those are called.
/// If a hook throws, that is logged and the frame continues.
///
/// Hooks may change and destroy any part of the tree, including their own object. Hooks that report a change
/// run after the change is complete. Hooks can't stop a destruction that has begun, and OnDestroyed runs only
/// once for each component.
class Component : public Object {
public:
    using Hooks = ComponentHooks;

    ~Component() override;

    SceneObject* GetObject() const { return object; }
    Transform* GetTransform() const;
    /// Null if the object has no rectangle.
    RectTransform* GetRectTransform() const;
    const ClassType& GetType() const { return *type; }

    /// Enables or disables this component alone.
    void SetEnabled(bool value);
    bool IsEnabled() const { return enabled; }
    /// Whether the component is enabled, and its object and all objects above are active.
    bool IsActiveAndEnabled() const { return isActive; }

    /// Starts a routine and runs it up to its first wait. It ends when the component is destroyed or its
    /// object is deactivated. If the object isn't active, this only logs a warning.
    RoutineHandle StartRoutine(Routine routine);
    void StopRoutines();

    /// The same as a dynamic_cast to T, but faster: the result's offset is the same for all components of one
    /// class, so it is looked up only once.
    template <class T>
    T* As() const;

    /// These call the functions of the same names on the component's object.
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

    /// Called after a layout or a copy has set the fields. Runs before all other hooks, even if the object
    /// isn't active yet.
    virtual void OnFieldsSet() {}
    /// Called once, as soon as the component is on an active object: usually before AddComponent or
    /// SceneObject::Copy returns. Runs even if the component is disabled. Parents come before their children.
    virtual void OnCreated() {}
    virtual void OnEnabled() {}
    /// Called once, in the first frame in which the component is enabled, before all calls of OnFrame.
    virtual void OnFirstFrame() {}
    virtual void OnFrame() {}
    /// Called each frame after all calls of OnFrame, routines and tweens.
    virtual void OnLateFrame() {}
    virtual void OnDisabled() {}
    virtual void OnDestroyed() {}

    /// The position in the world may have changed. Only called while the component is active, and only once
    /// until something reads the new position.
    virtual void OnMoved() {}
    /// The size or the pivot of the rectangle has changed.
    virtual void OnResized() {}
    /// The object, or one above it, has a new parent or a new position among its siblings.
    virtual void OnParentChanged() {}
    virtual void OnChildrenChanged() {}

private:
    friend class CallList;
    friend class SceneObject;
    friend class TreeChange;
    friend struct ComponentHooks;
    friend struct TreeCopy;
    friend class LayoutBuilder;

    /// Activates or deactivates the component if `enabled` or the state of its object has changed, and runs
    /// the hooks for that.
    void Refresh();
    /// Runs a hook that reports a change in the tree. If it is already running, it runs again afterwards.
    void RunChangeHook(unsigned hook);
    void CallChangeHook(unsigned hook);
    void CallHook(void (Component::*hook)(), const char* name);
    bool HasHook(unsigned hook) const { return (hooks & hook) != 0; }
    void End();

    SceneObject* object = nullptr;
    const ClassType* type = nullptr;
    /// Components are called in the order of their creation.
    std::uint64_t creationNumber;
    unsigned hooks = 0;
    /// Flags of the change hooks that are running, and of those that still have to run. A hook can be both.
    unsigned runningHooks = 0;
    unsigned pendingHooks = 0;
    bool enabled = true;
    bool isCreated = false;
    bool isActive = false;
    bool hadFirstFrame = false;
    bool hasRoutines = false;
    /// Set before the last hooks run. From then on, nothing can activate the component.
    bool isDestroying = false;
};

/// Flags for the hooks that a class overrides, found at compile time. Only for hooks that would be too costly
/// to call on every component.
struct ComponentHooks {
    enum : unsigned {
        Frame = 1,
        LateFrame = 2,
        Moved = 4,
        Resized = 8,
        ParentChanged = 16,
        ChildrenChanged = 32,
        FirstFrame = 64,
        /// The object was activated or deactivated. Every component gets this one.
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

    /// Derived from T, since only such a class may access T's protected hooks.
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
