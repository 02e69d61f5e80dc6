/*
 * Collects the children that a layout moves, reads the sizes they request, and gives derived
 * groups the arithmetic for aligning and placing them. The width pass fills the child list and the
 * height pass reuses it, so axis 0 has to come first. This class never fills in the group's own
 * request; LineGroup does so after calling the base CalculateLayoutInput. Changes to the group or
 * its children only mark the tree, and the layout does the work later.
 */
#include "engine/ui/LayoutGroup.h"

#include "engine/core/Open.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/LayoutRebuild.h"

#include <algorithm>

REFLECT(LayoutGroup, Component) {
    OPEN_FIELDS(padding, align);
}

namespace {

bool IsIgnoredByLayouts(const SceneObject& object) {
    const auto& components = object.GetComponents();
    return std::any_of(components.begin(), components.end(), [](Component* component) {
        auto* element = component->As<ILayoutElement>();
        return element && component->IsActiveAndEnabled() && element->IgnoresLayout();
    });
}

/// Anchors a rectangle to its parent's upper left corner without changing its size.
void AnchorToCorner(RectTransform& rect) {
    const Vec2 corner = ToAnchor(Alignment::TopLeft);
    if (rect.GetAnchorMin() == corner && rect.GetAnchorMax() == corner) return;
    const Vec2 size = rect.GetSize();
    rect.SetAnchors(corner, corner);
    rect.SetSizeDelta(size);
}

} // namespace

void LayoutGroup::MarkLayout() {
    if (GetObject()) LayoutRebuild::Mark(GetObject());
}

void LayoutGroup::OnEnabled() {
    if (!GetRectTransform())
        Log::Error("Can't use the {} of {}: the object has no rectangle", GetType().name,
                   GetObject()->GetPath());
    // The results aren't used. OnChildrenChanged stops at the first child with an element, so the
    // present children need theirs now.
    for (SceneObject* child : GetObject()->GetChildren()) LayoutElement::Of(*child);
    MarkLayout();
}

void LayoutGroup::OnChildrenChanged() {
    // New children are at the end, and all others already have an element.
    const auto& all = GetObject()->GetChildren();
    for (auto child = all.rbegin(); child != all.rend(); ++child) {
        if ((*child)->GetComponent<LayoutElement>()) break;
        (*child)->AddComponent<LayoutElement>();
    }
    MarkLayout();
}

void LayoutGroup::OnResized() {
    LayoutRebuild::MarkResized(GetObject());
}

void LayoutGroup::CalculateLayoutInput(int axis) {
    if (axis == 0) { // the first of two passes
        children.clear();
        for (const SceneObject* child : GetObject()->GetChildren()) {
            RectTransform* rect = child->GetRectTransform();
            const bool takesPart = rect && child->IsActiveInTree() && !IsIgnoredByLayouts(*child);
            if (takesPart) children.push_back({.rect = rect, .wish = {}});
        }
    }
    for (Child& child : children) child.wish[axis] = LayoutWish::Of(*child.rect->GetObject(), axis);
}

float LayoutGroup::GetSize(int axis) const {
    const Vec2 size = GetRectTransform()->GetSize();
    return axis == 0 ? size.x : size.y;
}

float LayoutGroup::GetAlignment(int axis) const {
    const Vec2 anchor = ToAnchor(align);
    // Anchors count upwards from the bottom, so the top has y = 1 and has to become 0.
    return axis == 0 ? anchor.x : 1 - anchor.y;
}

float LayoutGroup::GetStart(int axis, float length) const {
    // With padding 10, inner size 200, length 50 and centered content, this is 10 + 150 * 0.5 =
    // 85. If the length exceeds the inner size, the difference is negative and centered content
    // sticks out on both sides.
    return padding.Before(axis) + (GetInnerSize(axis) - length) * GetAlignment(axis);
}

void LayoutGroup::Place(const Child& child, int axis, float position) {
    RectTransform& rect = *child.rect;
    AnchorToCorner(rect);
    Vec2 place = rect.GetAnchoredPosition();
    if (axis == 0) {
        place.x = position + rect.GetSize().x * rect.GetPivot().x;
    } else {
        // The y axis points up, so distances from the top are negative: position 10, height 40 and
        // pivot 0.5 give -10 - 20 = -30.
        place.y = -position - rect.GetSize().y * (1 - rect.GetPivot().y);
    }
    rect.SetAnchoredPosition(place);
}

void LayoutGroup::Place(const Child& child, int axis, float position, float length) {
    AnchorToCorner(*child.rect);
    // Resize before placing, because the position is derived from the size and the pivot.
    child.rect->SetSize(axis, length);
    Place(child, axis, position);
}
