/*
 * Tweens the scale between the object's original size and a slightly larger one. The first
 * enabling records the original scale, on which later zooms and the reset on disabling rely. A
 * zoom starts from a fixed scale, not the current one, so interrupted hovers can't add up.
 */
#include "ui/widgets/motion/HoverZoom.h"

#include "app/util/CommonExtensions.h"
#include "app/util/LayoutUtil.h"
#include "engine/core/Reflect.h"
#include "engine/ui/PressEffect.h"

REFLECT(HoverZoom, Component) {
    FIELDS(duration, scale);
}

void HoverZoom::OnEnabled() {
    if (initialized) return;
    initialized = true;
    // Two effects can't scale the same object.
    CommonExtensions::DisableComponent<PressEffect>(GetObject());
    if (RectTransform* rect = GetRectTransform()) LayoutUtil::SetPivotKeepPosition(*rect, {0.5f, 0.5f});
    originScale = GetTransform()->GetLocalScale();
    // For a mirrored object of scale (-1, 1) this is (-0.05, 0.05), so zooming in ends at (-1.05,
    // 1.05).
    extraScale = {std::copysign(scale, originScale.x), std::copysign(scale, originScale.y)};
}

void HoverZoom::OnDisabled() {
    ForgetHover();
    // A tween that is still running would overwrite the reset below.
    Tween::FinishAll(GetTransform());
    GetTransform()->SetLocalScale(originScale);
}

void HoverZoom::OnHoverChanged(bool isHovered) {
    if (isHovered) {
        ZoomIn();
    } else {
        ZoomOut();
    }
}

Tween HoverZoom::ZoomIn() {
    return Zoom(originScale, extraScale);
}
Tween HoverZoom::ZoomOut() {
    return Zoom(originScale + extraScale, -extraScale);
}

Tween HoverZoom::Zoom(Vec2 from, Vec2 by) {
    Tween::FinishAll(GetTransform());
    GetTransform()->SetLocalScale(from);
    return Tween::ScaleBy(GetTransform(), by, duration);
}
