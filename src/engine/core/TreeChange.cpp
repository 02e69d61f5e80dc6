/*
 * Collects hook calls in the outermost change, which nested changes find through a static pointer,
 * and runs them in the order they were queued when that change is destroyed.
 */
#include "engine/core/TreeChange.h"

#include "engine/core/SceneObject.h"

TreeChange::TreeChange()
    : outermost(current ? *current : *this) {
    current = &outermost;
    if (&outermost == this) pendingCalls.swap(spareMemory);
}

TreeChange::~TreeChange() {
    if (&outermost != this) return;
    current = nullptr; // a change that a hook makes isn't a part of this one
    // A change made by a hook has its own queue, so this one doesn't grow while the loop walks it.
    for (const auto& [component, hook] : pendingCalls) component->RunChangeHook(hook);
    pendingCalls.clear();
    spareMemory.swap(pendingCalls);
}

void TreeChange::Notify(const SceneObject& object, unsigned hook) {
    for (Component* component : object.GetComponents()) {
        if (component->HasHook(hook)) outermost.pendingCalls.emplace_back(component, hook);
    }
}

void TreeChange::NotifyTree(const SceneObject& object, unsigned hook) {
    Notify(object, hook);
    for (const SceneObject* child : object.GetChildren()) NotifyTree(*child, hook);
}
