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

static void Tell(const SceneObject* object) {
    if (Canvas* canvas = Canvas::Of(object)) canvas->MarkStructure();
    // Some things below may lie on sheets of their own.
    for (Canvas* canvas : object->GetComponentsInChildren<Canvas>()) canvas->MarkStructure();
}

void CanvasGroup::SetAlpha(float value) {
    if (alpha == value) return;
    alpha = value;
    if (GetObject()) Tell(GetObject());
}

static void TellWidgets(const SceneObject* object) {
    for (Selectable* widget : object->GetComponentsInChildren<Selectable>()) widget->Refresh();
}

void CanvasGroup::SetInteractable(bool value) {
    if (isInteractable == value) return;
    isInteractable = value;
    if (GetObject()) TellWidgets(GetObject());
}

/// Whether all groups that have an effect on the object agree.
template <class F>
static bool Agree(const SceneObject* object, F says) {
    for (; object; object = object->GetParent()) {
        bool isLast = false;
        for (const Component* component : object->GetComponents()) {
            const auto* group = component->As<CanvasGroup>();
            if (!group || !group->IsActiveAndEnabled()) continue;
            if (!says(*group)) return false;
            isLast = isLast || group->ignoresParents;
        }
        if (isLast) break;
    }
    return true;
}

bool CanvasGroup::AllowsUse(const SceneObject* object) {
    return Agree(object, [](const CanvasGroup& group) { return group.isInteractable; });
}
bool CanvasGroup::AllowsPointer(const SceneObject* object) {
    return Agree(object, [](const CanvasGroup& group) { return group.blocksPointer; });
}
float CanvasGroup::GetWholeAlpha(const SceneObject* object) {
    float whole = 1;
    Agree(object, [&](const CanvasGroup& group) {
        whole *= group.alpha;
        return true;
    });
    return whole;
}

void CanvasGroup::OnEnabled() {
    Tell(GetObject());
    if (!isInteractable) TellWidgets(GetObject());
}
void CanvasGroup::OnDisabled() {
    Tell(GetObject());
    if (!isInteractable) TellWidgets(GetObject());
}
