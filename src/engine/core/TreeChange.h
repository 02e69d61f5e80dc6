#pragma once

#include <utility>
#include <vector>

class Component;
class SceneObject;

/// A change to the object tree. It calls the components' hooks only when it is complete, because hooks may
/// look at, change and destroy any part of the tree. A change made during another one is a part of it.
class TreeChange {
public:
    TreeChange();
    /// Calls the hooks, unless this change is a part of another.
    ~TreeChange();
    TreeChange(const TreeChange&) = delete;
    TreeChange& operator=(const TreeChange&) = delete;

    /// Calls a hook on the object's components when the change is complete. `hook` is one of ComponentHooks.
    void Notify(const SceneObject& object, unsigned hook);
    /// The same for the object and everything below it.
    void NotifyTree(const SceneObject& object, unsigned hook);

private:
    using Calls = std::vector<std::pair<Component*, unsigned>>;

    static inline TreeChange* current = nullptr;
    /// The memory of the previous change, reused because there are many changes and most are small.
    static inline Calls spareMemory;

    TreeChange& outermost;
    Calls pendingCalls;
};
