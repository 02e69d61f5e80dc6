#include "ui/template/TemplateElement.h"

#include "engine/core/Reflect.h"
#include "ui/template/TemplateLayout.h"

REFLECT(TemplateElement, Component) {}
REFLECT(TemplateConstraints, Component) {}

TemplateElement& TemplateElement::Of(SceneObject& element) {
    auto* known = element.GetComponent<TemplateElement>();
    return known ? *known : *element.AddComponent<TemplateElement>();
}

/// A parent's own place doesn't matter to what is in it.
static Rect FindRect(const SceneObject& target, const SceneObject& element) {
    const Rect rect = TemplateLayout::GetRect(target);
    return &target == element.GetParent() ? Rect{0, 0, rect.width, rect.height} : rect;
}

void TemplateConstraints::Add(SceneObject& target, Side horizontal, Side vertical) {
    relations.push_back({&target, horizontal, vertical, FindRect(target, *GetObject())});
}

void TemplateConstraints::OnLateFrame() {
    const auto follow = [](Side side, float& start, float& size, float lastStart, float lastSize,
                           float nowStart, float nowSize) {
        const float moved = nowStart - lastStart, grown = nowSize - lastSize;
        if (side == Side::Size) size += grown;
        if (side == Side::Start) start += moved;
        if (side == Side::Middle) start += moved + grown / 2;
        if (side == Side::End) start += moved + grown;
    };
    for (Relation& relation : relations) {
        if (!relation.target) continue;
        const Rect now = FindRect(*relation.target, *GetObject());
        const Rect last = std::exchange(relation.last, now);
        if (now == last) continue;
        Rect own = TemplateLayout::GetRect(*GetObject());
        follow(relation.horizontal, own.x, own.width, last.x, last.width, now.x, now.width);
        follow(relation.vertical, own.y, own.height, last.y, last.height, now.y, now.height);
        TemplateLayout::SetRect(*GetObject(), own);
    }
}
