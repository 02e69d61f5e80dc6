#include "engine/ui/LayoutRebuild.h"

#include "engine/core/Frame.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/LayoutElement.h"

#include <algorithm>
#include <vector>

namespace LayoutRebuild {

namespace {

std::vector<Ref<SceneObject>> marked;

template <class T, class F>
void ForEach(const SceneObject& object, F&& action) {
    for (std::size_t i = 0; i < object.GetComponents().size(); ++i) {
        Component* component = object.GetComponents()[i];
        if (!component->IsActiveAndEnabled()) continue;
        if (T* fitting = dynamic_cast<T*>(component)) action(*fitting);
    }
}

bool HasController(const SceneObject& object) {
    bool found = false;
    ForEach<ILayoutController>(object, [&](ILayoutController&) { found = true; });
    return found;
}

void Calculate(const SceneObject& object, int axis) {
    if (!object.IsActiveInTree()) return;
    for (const SceneObject* child : object.GetChildren()) Calculate(*child, axis);
    ForEach<ILayoutElement>(object, [axis](ILayoutElement& element) { element.CalculateLayoutInput(axis); });
}

void Set(const SceneObject& object, int axis) {
    if (!object.IsActiveInTree()) return;
    ForEach<ILayoutController>(object, [axis](ILayoutController& controller) { controller.SetLayout(axis); });
    for (std::size_t i = 0; i < object.GetChildren().size(); ++i) Set(*object.GetChildren()[i], axis);
}

} // namespace

void Mark(const SceneObject* object) {
    if (!object->IsActiveInTree()) return;
    while (object->GetParent() && HasController(*object->GetParent())) object = object->GetParent();
    if (!HasController(*object)) return;
    const auto isSame = [object](const Ref<SceneObject>& one) { return one.Get() == object; };
    if (std::any_of(marked.begin(), marked.end(), isSame)) return;
    marked.emplace_back(const_cast<SceneObject*>(object));
    Frame::RequestDrawing();
}

void Now(SceneObject* object) {
    for (const int axis : {0, 1}) {
        Calculate(*object, axis);
        Set(*object, axis);
    }
}

void Run() {
    // What a layout marks in turn, such as a text that got narrower and so higher, is made in the same step. Two
    // layouts that drive each other for ever go on in the next frame.
    for (int round = 0; round < 8 && !marked.empty(); ++round) {
        for (const Ref<SceneObject>& object : std::exchange(marked, {})) {
            if (object) Now(object);
        }
    }
}

namespace {

[[maybe_unused]] const bool isPartOfFrame = (Frame::Add(Frame::Step::Layout, &Run), true);

} // namespace

} // namespace LayoutRebuild
