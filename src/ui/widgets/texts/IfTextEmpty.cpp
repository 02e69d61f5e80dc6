/*
 * Supplies the three ways in which the template's Refresh can hide a target: disabling a
 * component, or clearing the alpha of a group or of a single graphic.
 */
#include "ui/widgets/texts/IfTextEmpty.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/CanvasGroup.h"

REFLECT(DisableIfTextEmpty, IResponsive) {
    OPTIONAL(source);
    FIELDS(targets);
}
REFLECT(FadeGroupIfTextEmpty, IResponsive) {
    OPTIONAL(source);
    FIELDS(targets);
}
REFLECT(FadeIfTextEmpty, IResponsive) {
    OPTIONAL(source);
    FIELDS(targets);
}

void DisableIfTextEmpty::Apply(Component& target, bool hasText) const {
    target.SetEnabled(hasText);
}

void FadeGroupIfTextEmpty::Apply(CanvasGroup& target, bool hasText) const {
    target.SetAlpha(hasText ? 1 : 0);
}

void FadeIfTextEmpty::Apply(Graphic& target, bool hasText) const {
    // Keeps the other channels, but a half-transparent target becomes opaque once there is text.
    target.SetColor(target.GetColor().WithAlpha(hasText ? 1 : 0));
}
