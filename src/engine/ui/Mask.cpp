/*
 * Tells the canvas around a mask that its structure has changed when the mask is enabled or
 * disabled and, for a RectMask, also when it moves or changes size.
 */
#include "engine/ui/Mask.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Canvas.h"

REFLECT(Mask, Component) {
    FIELDS(showsGraphic);
}
REFLECT(RectMask, Component) {}

static void MarkCanvas(const Component& mask) {
    if (Canvas* canvas = Canvas::Of(mask.GetObject())) canvas->MarkStructure();
}

void Mask::OnEnabled() {
    MarkCanvas(*this);
}
void Mask::OnDisabled() {
    MarkCanvas(*this);
}
void RectMask::OnEnabled() {
    MarkCanvas(*this);
}
void RectMask::OnDisabled() {
    MarkCanvas(*this);
}
void RectMask::OnMoved() {
    MarkCanvas(*this);
}
void RectMask::OnResized() {
    MarkCanvas(*this);
}
