/*
 * Combines the sizes that an object's components request, and marks layouts for a rebuild when a
 * LayoutElement changes. LayoutWish::Of is the reading side; the setters and the callbacks of
 * LayoutElement are the notifying side.
 */
#include "engine/ui/LayoutElement.h"

#include "engine/core/Open.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/LayoutRebuild.h"

REFLECT(LayoutElement, Component) {
    OPEN_FIELDS(minWidth, minHeight, preferredWidth, preferredHeight, flexibleWidth, flexibleHeight,
                ignoresLayout);
}

namespace {

/// Finds the size that is requested with the highest priority; if there are several, the largest of these.
struct HighestPriority {
    float size = -1;
    int priority = 0;

    void Add(float wanted, int itsPriority) {
        if (wanted < 0) return; // it has no wish
        // The first wish is taken whatever its priority. If a label wants 300 at priority 0 and a
        // LayoutElement 240 at priority 1, the result is 240 in either order.
        if (size < 0 || itsPriority > priority) {
            size = wanted;
            priority = itsPriority;
        } else if (itsPriority == priority) {
            size = std::max(size, wanted);
        }
    }
};

} // namespace

LayoutWish LayoutWish::Of(const SceneObject& object, int axis) {
    HighestPriority min;
    HighestPriority preferred;
    HighestPriority flexible;
    for (Component* component : object.GetComponents()) {
        auto* element = component->As<ILayoutElement>();
        if (!element || !component->IsActiveAndEnabled()) continue;
        const int priority = element->GetLayoutPriority();
        min.Add(element->GetMinSize(axis), priority);
        preferred.Add(element->GetPreferredSize(axis), priority);
        flexible.Add(element->GetFlexibleSize(axis), priority);
    }
    // Each size is decided separately, so they can come from different components. A minimum of
    // 100 raises a preferred size of 80 to 100. isSet tells a requested 0 from no request.
    return {.min = std::max(min.size, 0.0f),
            .preferred = std::max({min.size, preferred.size, 0.0f}),
            .flexible = std::max(flexible.size, 0.0f),
            .isSet = min.size >= 0 || preferred.size >= 0};
}

LayoutElement& LayoutElement::Of(SceneObject& object) {
    auto* element = object.GetComponent<LayoutElement>();
    return element ? *element : *object.AddComponent<LayoutElement>();
}

void LayoutElement::Set(float& size, float value) {
    if (size == value) return;
    size = value;
    // There may be no object yet, and then there is no layout to mark.
    if (GetObject()) LayoutRebuild::Mark(GetObject());
}

void LayoutElement::SetIgnoresLayout(bool value) {
    if (ignoresLayout == value) return;
    ignoresLayout = value;
    // The object's own wishes stay the same, but its parent has to arrange the children anew.
    MarkParentLayout();
}

void LayoutElement::MarkParentLayout() {
    if (const SceneObject* parent = GetObject()->GetParent()) LayoutRebuild::Mark(parent);
}

void LayoutElement::OnResized() {
    const SceneObject* parent = GetObject()->GetParent();
    if (parent && !ignoresLayout) LayoutRebuild::MarkResized(parent);
}
