/*
 * Collects objects and components that were destroyed, and frees them together in Clear. Clear
 * first destroys what is due, which may bury more, and then deletes components before objects.
 */
#include "engine/core/Graveyard.h"

#include "engine/core/SceneObject.h"

#include <utility>
#include <vector>

namespace Graveyard {

namespace {

std::vector<SceneObject*> buriedObjects;
std::vector<Component*> buriedComponents;
std::vector<Ref<SceneObject>> dueAtEndOfFrame;

} // namespace

void Bury(SceneObject* object) {
    buriedObjects.push_back(object);
}
void Bury(Component* component) {
    buriedComponents.push_back(component);
}
void DestroyAtEndOfFrame(SceneObject* object) {
    dueAtEndOfFrame.emplace_back(object);
}

void Clear() {
    // Repeats, because DestroyNow may put further objects on the list. Entries whose Ref has
    // become empty are skipped.
    while (!dueAtEndOfFrame.empty()) {
        const auto due = std::exchange(dueAtEndOfFrame, {});
        for (const Ref<SceneObject>& object : due) {
            if (object) object->DestroyNow();
        }
    }
    const auto oldComponents = std::exchange(buriedComponents, {});
    for (Component* component : oldComponents) delete component;
    const auto oldObjects = std::exchange(buriedObjects, {});
    for (SceneObject* object : oldObjects) delete object;
}

} // namespace Graveyard
