#include "engine/ui/CanvasGroup.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Canvas.h"

REFLECT(CanvasGroup, Component) {
    PROPERTY(alpha, GetAlpha, SetAlpha);
    FIELDS(isInteractable, blocksPointer, ignoresParents);
}

static void Tell(const SceneObject* object) {
    if (Canvas* canvas = Canvas::Of(object)) canvas->MarkStructure();
}

void CanvasGroup::SetAlpha(float value) {
    if (alpha == value) return;
    alpha = value;
    if (GetObject()) Tell(GetObject());
}

void CanvasGroup::OnEnabled() {
    Tell(GetObject());
}
void CanvasGroup::OnDisabled() {
    Tell(GetObject());
}
