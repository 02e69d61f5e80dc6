#pragma once

#include "ui/template/TemplateParams.h"

/// Places elements in the coordinates that servers use: from the parent's upper left corner, with
/// y pointing down.
namespace TemplateLayout {

/// Returns the element's rectangle within its parent.
Rect GetRect(const SceneObject& element);
void SetRect(SceneObject& element, const Rect& rect);
/// Negative values leave the width or height unchanged.
void SetSize(SceneObject& element, float width, float height);

void AddRelation(SceneObject& element, SceneObject& target, TemplateRelation relation);
/// Sets the element's pivot. With `asAnchor`, Align returns the position of the pivot instead of that of the
/// upper left corner.
void SetPivot(SceneObject& element, TemplateAnchor anchor, bool asAnchor);
/// Places the element at this point of its parent, moved by the offset. Returns its new position.
Vec2 Align(SceneObject& element, TemplateAnchor anchor, float offsetX, float offsetY);

} // namespace TemplateLayout
