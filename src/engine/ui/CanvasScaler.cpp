/*
 * Sets the canvas's scale factor from the ratio of the stage's size to `reference`, whenever the
 * stage is resized, the component is enabled or fields are set.
 */
#include "engine/ui/CanvasScaler.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/stage/Stage.h"
#include "engine/ui/Canvas.h"

REFLECT(CanvasScaler, Component) {
    FIELDS(reference, match, fits);
}

void CanvasScaler::OnFieldsSet() {
    Refresh();
}

void CanvasScaler::OnEnabled() {
    Stage::onResized.Set(this, &CanvasScaler::Refresh);
    Refresh();
}

void CanvasScaler::Refresh() {
    Canvas* canvas = GetComponent<Canvas>();
    // Keeps the previous scale; a reference of 0 would divide by zero.
    if (!canvas || reference.x <= 0 || reference.y <= 0) return;
    const Vec2 scale = Stage::GetSize() / reference;
    if (fits) {
        canvas->SetScaleFactor(std::min(scale.x, scale.y));
    } else {
        // Blends the logarithms, so that halfway between the scales 2 and 0.5 is 1.
        canvas->SetScaleFactor(std::exp2(Lerp(std::log2(scale.x), std::log2(scale.y), match)));
    }
}
