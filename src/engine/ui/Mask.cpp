#include "engine/ui/Mask.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Canvas.h"

REFLECT(Mask, Component) {
    FIELDS(showsGraphic);
}
REFLECT(RectMask, Component) {}

static void Tell(const Component& mask) {
    if (Canvas* canvas = Canvas::Of(mask.GetObject())) canvas->MarkStructure();
}

void Mask::OnEnabled() {
    Tell(*this);
}
void Mask::OnDisabled() {
    Tell(*this);
}
void RectMask::OnEnabled() {
    Tell(*this);
}
void RectMask::OnDisabled() {
    Tell(*this);
}
void RectMask::OnMoved() {
    Tell(*this);
}
void RectMask::OnResized() {
    Tell(*this);
}
