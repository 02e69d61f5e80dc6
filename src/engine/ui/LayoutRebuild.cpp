#include "engine/ui/LayoutRebuild.h"

#include "engine/core/Frame.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/LayoutElement.h"

#include <algorithm>
#include <utility>
#include <vector>

namespace LayoutRebuild {

namespace {

/// The roots of the trees that have to be laid out.
std::vector<Ref<SceneObject>> marked;
/// The roots being laid out, innermost last: laying out one may trigger another.
std::vector<const SceneObject*> rootsInProgress;

/// What a component does in a layout: it requests a size, resizes its own object, or arranges its children.
struct Part {
    Component* component = nullptr;
    ILayoutElement* element = nullptr;
    ILayoutController* fitter = nullptr;
    ILayoutController* group = nullptr;
};

Part PartOf(Component* component) {
    Part part = {component};
    if (!component->IsActiveAndEnabled() || !component->GetRectTransform()) return part;
    part.element = component->As<ILayoutElement>();
    auto* controller = component->As<ILayoutController>();
    if (controller && controller->IsGroup()) {
        part.group = controller;
    } else {
        part.fitter = controller;
    }
    return part;
}

bool HasGroup(const SceneObject& object) {
    const auto& components = object.GetComponents();
    return std::any_of(components.begin(), components.end(),
                       [](Component* one) { return PartOf(one).group; });
}

bool HasController(const SceneObject& object) {
    const auto& components = object.GetComponents();
    return std::any_of(components.begin(), components.end(), [](Component* one) {
        const Part part = PartOf(one);
        return part.group || part.fitter;
    });
}

/// The topmost group whose layout depends on the object, or the object itself if it isn't in a group.
const SceneObject* FindRoot(const SceneObject* object) {
    while (object->GetParent() && HasGroup(*object->GetParent())) object = object->GetParent();
    return object;
}

void MarkRoot(const SceneObject* root) {
    const auto isSame = [root](const Ref<SceneObject>& one) { return one.Get() == root; };
    if (!HasController(*root) || std::any_of(marked.rbegin(), marked.rend(), isSame)) return;
    marked.emplace_back(const_cast<SceneObject*>(root));
    Frame::RequestDrawing();
}

/// Collects the parts of a tree of nested groups, parents first. Children of an object without a group belong
/// to another tree.
void CollectParts(const SceneObject& object, std::vector<Part>& parts) {
    if (!object.IsActiveInTree()) return;
    bool isGroup = false;
    const auto own = static_cast<std::ptrdiff_t>(parts.size());
    for (Component* component : object.GetComponents()) {
        const Part part = PartOf(component);
        if (part.group) isGroup = true;
        // Fitters come first in their object, because the children-first passes run backwards and have to
        // read the requested size before they fit it.
        if (part.fitter) {
            parts.insert(parts.begin() + own, part);
        } else if (part.element || part.group) {
            parts.push_back(part);
        }
    }
    if (!isGroup) return;
    for (const SceneObject* child : object.GetChildren()) CollectParts(*child, parts);
}

template <class F>
void Try(const Part& part, F action) {
    if (!part.component->IsActiveAndEnabled()) return;
    try {
        action();
    } catch (...) {
        Log::Exception("The layout of " + part.component->GetObject()->GetPath() + " failed");
    }
}

void LayOutTree(const SceneObject& root) {
    // The lists are reused, so that repeated layouts allocate no memory. There can be several of them,
    // because laying out one tree may trigger the layout of another.
    static std::vector<std::vector<Part>> spareLists;
    if (spareLists.empty()) spareLists.emplace_back();
    std::vector<Part> parts = std::move(spareLists.back());
    spareLists.pop_back();
    CollectParts(root, parts);
    rootsInProgress.push_back(&root);
    for (const int axis : {0, 1}) {
        // Children first: a fitter only needs the size that its own object requests, and the groups above
        // need the fitted size.
        for (auto part = parts.rbegin(); part != parts.rend(); ++part) {
            if (part->fitter) {
                Try(*part, [&] { part->fitter->SetLayout(axis); });
            } else if (part->element) {
                Try(*part, [&] { part->element->CalculateLayoutInput(axis); });
            }
        }
        for (const Part& part : parts) {
            if (part.group) Try(part, [&] { part.group->SetLayout(axis); });
        }
    }
    rootsInProgress.pop_back();
    parts.clear();
    spareLists.push_back(std::move(parts));
}

void LayOutAll(const SceneObject& object, bool belongsToParentsGroup) {
    if (!belongsToParentsGroup && HasController(object)) LayOutTree(object);
    const bool isGroup = HasGroup(object);
    // By index, because a RecyclingList may add cells meanwhile.
    for (std::size_t i = 0; i < object.GetChildren().size(); ++i)
        LayOutAll(*object.GetChildren()[i], isGroup);
}

} // namespace

void Mark(const SceneObject* object) {
    if (object->IsActiveInTree()) MarkRoot(FindRoot(object));
}

void MarkResized(const SceneObject* object) {
    if (!object->IsActiveInTree()) return;
    const SceneObject* root = FindRoot(object);
    if (std::find(rootsInProgress.begin(), rootsInProgress.end(), root) == rootsInProgress.end())
        MarkRoot(root);
}

void Now(SceneObject* object) {
    LayOutAll(*object, false);
}

void Run() {
    if (!rootsInProgress.empty()) return; // a component has run a whole frame while it was being laid out
    constexpr int mostRounds = 30;
    static std::vector<Ref<SceneObject>> due;
    for (int round = 0; !marked.empty(); ++round) {
        // A layout may mark others below it. They follow in the next round.
        if (round == mostRounds) {
            Log::Warning("Stopped the layout of {}: it keeps changing", marked.front()->GetPath());
            marked.clear();
            return;
        }
        std::swap(due, marked);
        for (const Ref<SceneObject>& root : due) {
            if (root) LayOutTree(*root);
        }
        due.clear();
    }
}

namespace {

[[maybe_unused]] const bool isPartOfFrame = (Frame::Add(Frame::Step::Layout, &Run), true);

} // namespace

} // namespace LayoutRebuild
