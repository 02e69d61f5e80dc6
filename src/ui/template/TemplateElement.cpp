#include "ui/template/TemplateElement.h"

#include "engine/core/Reflect.h"
#include "ui/template/TemplateLayout.h"

REFLECT(TemplateElement, Component) {}
REFLECT(TemplateConstraints, Component) {}

TemplateElement& TemplateElement::Of(SceneObject& element) {
    auto* known = element.GetComponent<TemplateElement>();
    return known ? *known : *element.AddComponent<TemplateElement>();
}

/// Returns the target's rectangle in the coordinates of the element's parent. If the target is that parent,
/// the rectangle starts at 0.
static Rect FindRect(const SceneObject& target, const SceneObject& element) {
    const Rect rect = TemplateLayout::GetRect(target);
    return &target == element.GetParent() ? Rect{0, 0, rect.width, rect.height} : rect;
}

void TemplateConstraints::Add(SceneObject& target, Side horizontal, Side vertical) {
    relations.push_back({.target = &target,
                         .horizontal = horizontal,
                         .vertical = vertical,
                         .last = FindRect(target, *GetObject())});
}

namespace {

/// A rectangle's position and size on one axis.
struct Span {
    float start;
    float size;
};

/// Moves or resizes `own` by as much as the target has changed from `last` to `now`.
Span Adjust(Span own, TemplateConstraints::Side side, const Span& last, const Span& now) {
    using enum TemplateConstraints::Side;
    const float moved = now.start - last.start;
    const float grown = now.size - last.size;
    if (side == Size) own.size += grown;
    if (side == Start) own.start += moved;
    if (side == Middle) own.start += moved + grown / 2;
    if (side == End) own.start += moved + grown;
    return own;
}

} // namespace

void TemplateConstraints::OnLateFrame() {
    for (Relation& relation : relations) {
        if (!relation.target) continue;
        const Rect now = FindRect(*relation.target, *GetObject());
        const Rect last = std::exchange(relation.last, now);
        if (now == last) continue;
        const Rect own = TemplateLayout::GetRect(*GetObject());
        const Span x =
            Adjust({own.x, own.width}, relation.horizontal, {last.x, last.width}, {now.x, now.width});
        const Span y =
            Adjust({own.y, own.height}, relation.vertical, {last.y, last.height}, {now.y, now.height});
        TemplateLayout::SetRect(*GetObject(), {x.start, y.start, x.size, y.size});
    }
}
