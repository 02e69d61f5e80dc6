#pragma once

#include "ui/template/TemplateParams.h"

/// Places elements as servers count: from the parent's upper left corner, downwards.
namespace TemplateLayout {

/// The element's place in its parent.
Rect GetRect(const SceneObject& element);
void SetRect(SceneObject& element, const Rect& rect);
/// Leaves out what isn't set.
void SetSize(SceneObject& element, float width, float height);

void AddRelation(SceneObject& element, SceneObject& target, TemplateRelation relation);
/// As an anchor, the pivot is the point whose place is told.
void SetPivot(SceneObject& element, TemplateAnchor anchor, bool asAnchor);
/// Puts the element there within its parent, moved by the offset. Returns its new place.
Vec2 Align(SceneObject& element, TemplateAnchor anchor, float offsetX, float offsetY);

} // namespace TemplateLayout
