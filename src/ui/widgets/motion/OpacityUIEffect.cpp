/*
 * Fades a CanvasGroup, which is added if needed, and switches its pointer blocking before the fade
 * begins.
 */
#include "ui/widgets/motion/OpacityUIEffect.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/ui/CanvasGroup.h"

REFLECT(OpacityUIEffect, Component) {}

void OpacityUIEffect::SetVisibility(bool isVisible, float seconds) {
    auto* group = CommonExtensions::GetOrAddComponent<CanvasGroup>(GetObject());
    group->blocksPointer = isVisible;
    // Otherwise the old fade would compete for the same opacity.
    fade.Stop();
    fade = Tween::FadeTo(group, isVisible ? 1 : 0, seconds);
    if (seconds <= 0) fade.Finish();
}
