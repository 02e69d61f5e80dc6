#pragma once

#include <utility>
#include <vector>

class Component;
class SceneObject;

/// A change to the tree of objects, from its first touch to the last hook that tells of it. The hooks wait
/// until the change is complete, since they may look at, change or destroy any part of the tree. A change
/// made within another is a part of it.
class TreeChange {
public:
    TreeChange();
    /// Calls the hooks, unless it is a part of another.
    ~TreeChange();
    TreeChange(const TreeChange&) = delete;
    TreeChange& operator=(const TreeChange&) = delete;

    /// Lets those components of an object know that have the hook, one of ComponentHooks.
    void Notify(const SceneObject& object, unsigned hook);
    /// The same for the object and all below it.
    void NotifyTree(const SceneObject& object, unsigned hook);

private:
    using Calls = std::vector<std::pair<Component*, unsigned>>;

    static inline TreeChange* current = nullptr;
    /// The memory of the last one, since most changes are small and there are many.
    static inline Calls spareMemory;

    TreeChange& outermost;
    Calls pendingCalls;
};
