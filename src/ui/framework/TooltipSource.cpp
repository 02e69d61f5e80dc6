/*
 * Connects an object with the view that shows its tooltip. The pointer events show and hide the
 * tooltip in the view that FindView returns, and the view reads the position and layout settings
 * from the source.
 */
#include "ui/framework/TooltipSource.h"

#include "engine/core/Reflect.h"
#include "ui/framework/TooltipView.h"

REFLECT(TooltipSource, Component) {
    type.AddField("content", &TooltipSource::type); // in layouts, `type` names the component's class
    FIELDS(data, anchor, pivot, offset, width, textAlignment, anchorCard, pivotCard, offsetCard, startCorner,
           startAxis, childAlignment, constraint, constraintCount, manualTrigger);
    OPTIONAL(targetView, rect);
}

void TooltipSource::OnCreated() {
    if (!rect) rect = GetRectTransform();
}

TooltipView* TooltipSource::FindView() const {
    return targetView ? targetView.Get() : TooltipView::GetInstance();
}

void TooltipSource::OnPointerEnter(const PointerEvent&) {
    TooltipView* view = manualTrigger ? nullptr : FindView();
    if (view) view->ShowTooltip(*this);
}

// With a manual trigger, leaving the object doesn't hide the tooltip either; the code that showed
// it decides.
void TooltipSource::OnPointerExit(const PointerEvent&) {
    TooltipView* view = manualTrigger ? nullptr : FindView();
    if (view) view->HideTooltip();
}

void TooltipSource::OnDisabled() {
    TooltipView* view = FindView();
    // The view may already show another source's tooltip, which must stay.
    if (view && view->GetCurrentSource() == this) view->HideTooltip();
}
