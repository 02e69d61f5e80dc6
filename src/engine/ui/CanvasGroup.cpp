/*
 * Stores a group's settings and works out what all groups around an object add up to. The queries
 * keep no result: they walk from the object towards the root on each call. Changes travel the
 * other way: the setters, and enabling or disabling, mark canvases or refresh widgets below the
 * object.
 */
#include "engine/ui/CanvasGroup.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Selectable.h"

REFLECT(CanvasGroup, Component) {
    PROPERTY(alpha, GetAlpha, SetAlpha).Open();
    PROPERTY(isInteractable, IsInteractable, SetInteractable);
    FIELDS(blocksPointer, ignoresParents);
}

static void MarkCanvases(const SceneObject* object) {
    // This canvas may sit above the object, where the search through the children doesn't reach.
    if (Canvas* canvas = Canvas::Of(object)) canvas->MarkStructure();
    // Canvases further down that sort themselves draw their own graphics, so they are marked, too.
    for (Canvas* canvas : object->GetComponentsInChildren<Canvas>()) canvas->MarkStructure();
}

void CanvasGroup::SetAlpha(float value) {
    if (alpha == value) return;
    alpha = value;
    // Without an object there is nothing to notify yet, so just the value is kept.
    if (GetObject()) MarkCanvases(GetObject());
}

static void RefreshWidgets(const SceneObject* object) {
    for (Selectable* widget : object->GetComponentsInChildren<Selectable>()) widget->Refresh();
}

void CanvasGroup::SetInteractable(bool value) {
    if (isInteractable == value) return;
    isInteractable = value;
    if (GetObject()) RefreshWidgets(GetObject());
}

/// Calls `visit` for each group that affects the object, innermost first, until `visit` returns false.
/// Returns true if it never did.
template <class F>
static bool VisitGroups(const SceneObject* object, F visit) {
    for (; object; object = object->GetParent()) {
        bool isLast = false;
        for (const Component* component : object->GetComponents()) {
            const auto* group = component->As<CanvasGroup>();
            if (!group || !group->IsActiveAndEnabled()) continue;
            if (!visit(*group)) return false;
            isLast = isLast || group->ignoresParents;
        }
        // Tested after the loop over the components, so that all groups on this object still
        // count. Two groups of alpha 0.5 here give 0.25 even if one ignores parents.
        if (isLast) break;
    }
    return true;
}

bool CanvasGroup::AllowsUse(const SceneObject* object) {
    return VisitGroups(object, [](const CanvasGroup& group) { return group.isInteractable; });
}
// EventSystem asks this during each hit test, which is why `blocksPointer` can be a plain field
// without a setter.
bool CanvasGroup::AllowsPointer(const SceneObject* object) {
    return VisitGroups(object, [](const CanvasGroup& group) { return group.blocksPointer; });
}
float CanvasGroup::GetTotalAlpha(const SceneObject* object) {
    float total = 1;
    VisitGroups(object, [&](const CanvasGroup& group) {
        total *= group.alpha;
        return true; // continues with the next group
    });
    return total;
}

void CanvasGroup::OnEnabled() {
    MarkCanvases(GetObject());
    if (!isInteractable) RefreshWidgets(GetObject());
}
void CanvasGroup::OnDisabled() {
    MarkCanvases(GetObject());
    if (!isInteractable) RefreshWidgets(GetObject());
}
