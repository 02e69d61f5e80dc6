/*
 * Sizes an object by its layout wish, one axis at a time. Enabling the component or changing a fit
 * only marks the object for a layout; SetLayout then sets the size.
 */
#include "engine/ui/SizeFitter.h"

#include "engine/core/Open.h"
#include "engine/core/RectTransform.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/LayoutRebuild.h"

REFLECT(SizeFitter::Fit) {
    VALUES(None, Min, Preferred);
}
REFLECT(SizeFitter, Component) {
    OPEN_FIELDS(fitWidth, fitHeight);
}

void SizeFitter::SetFit(int axis, Fit fit) {
    if (axis == 0) {
        fitWidth = fit;
    } else {
        fitHeight = fit;
    }
    LayoutRebuild::Mark(GetObject());
}

void SizeFitter::OnEnabled() {
    LayoutRebuild::Mark(GetObject());
}

void SizeFitter::SetLayout(int axis) {
    const Fit fit = GetFit(axis);
    if (fit == Fit::None) return;
    const LayoutWish wish = LayoutWish::Of(*GetObject(), axis);
    // If nothing on the object states a wish, it keeps its size.
    if (wish.isSet) GetRectTransform()->SetSize(axis, fit == Fit::Min ? wish.min : wish.preferred);
}
