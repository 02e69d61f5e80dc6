/*
 * Moves the parent object's rectangle by each drag step, divided by the canvas scale so that it
 * keeps up with the pointer.
 */
#include "console/DragBar.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Canvas.h"

REFLECT(DragBar, Component) {}

void DragBar::OnDrag(const PointerEvent& event) {
    RectTransform* window = GetObject()->GetParent()->GetRectTransform();
    const float scale = Canvas::Of(GetObject())->GetScaleFactor();
    // At a scale factor of 2, a drag of 10 moves the window by 5.
    window->SetAnchoredPosition(window->GetAnchoredPosition() + event.delta / scale);
}
