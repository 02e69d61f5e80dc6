#include "engine/core/TreeChange.h"

#include "engine/core/SceneObject.h"

TreeChange::TreeChange()
    : whole(current ? *current : *this) {
    current = &whole;
    if (&whole == this) due.swap(spare);
}

TreeChange::~TreeChange() {
    if (&whole != this) return;
    current = nullptr; // what the hooks change is told inside them
    for (const auto& [component, hook] : due) component->RunChangeHook(hook);
    due.clear();
    spare.swap(due);
}

void TreeChange::Tell(const SceneObject& object, unsigned hook) {
    for (Component* component : object.GetComponents()) {
        if (component->Has(hook)) whole.due.emplace_back(component, hook);
    }
}

void TreeChange::TellTree(const SceneObject& object, unsigned hook) {
    Tell(object, hook);
    for (const SceneObject* child : object.GetChildren()) TellTree(*child, hook);
}
