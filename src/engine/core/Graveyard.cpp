#include "engine/core/Graveyard.h"

#include "engine/core/SceneObject.h"

#include <utility>
#include <vector>

namespace Graveyard {

namespace {

std::vector<SceneObject*> objects;
std::vector<Component*> components;
std::vector<Ref<SceneObject>> doomed;

} // namespace

void Bury(SceneObject* object) {
    objects.push_back(object);
}
void Bury(Component* component) {
    components.push_back(component);
}
void DestroyAtEndOfFrame(SceneObject* object) {
    doomed.emplace_back(object);
}

void Clear() {
    while (!doomed.empty()) {
        for (const Ref<SceneObject>& object : std::exchange(doomed, {})) {
            if (object) object->DestroyNow();
        }
    }
    for (Component* component : std::exchange(components, {})) delete component;
    for (SceneObject* object : std::exchange(objects, {})) delete object;
}

} // namespace Graveyard
