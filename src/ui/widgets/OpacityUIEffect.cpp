/*
 * Fades the CanvasGroup on its object, while pointer blocking switches at once, not when the fade
 * ends.
 */
#include "ui/widgets/OpacityUIEffect.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/CanvasGroup.h"

REFLECT(OpacityUIEffect, Component) {}

void OpacityUIEffect::SetVisibility(bool isVisible, float seconds) {
    auto* group = GetComponent<CanvasGroup>();
    group->blocksPointer = isVisible;
    // Otherwise an earlier fade could still be changing the same group.
    fade.Stop();
    fade = Tween::FadeTo(group, isVisible ? 1 : 0, seconds);
    if (seconds <= 0) fade.Finish();
}
