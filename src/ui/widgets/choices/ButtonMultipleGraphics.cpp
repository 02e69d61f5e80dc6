/*
 * Keeps several images in step with one button. On the first frame it subscribes to the button's
 * state changes, and each change then passes through ShowState, which picks a sprite for each
 * target.
 */
#include "ui/widgets/choices/ButtonMultipleGraphics.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

REFLECT(ButtonMultipleGraphics::TargetGraphic) {
    FIELDS(target, defaultSprite, pressingSprite, inactiveSprite);
}
REFLECT(ButtonMultipleGraphics, Component) {
    FIELDS(targets);
}

void ButtonMultipleGraphics::OnFirstFrame() {
    auto* button = GetComponent<Button>();
    if (!button) return;
    button->onStateChanged.Set(this, &ButtonMultipleGraphics::ShowState);
    // Applies the current state too, since the button may have been disabled before the
    // subscription.
    ShowState(button->GetState());
}

static std::shared_ptr<const Sprite> FindSprite(const ButtonMultipleGraphics::TargetGraphic& graphic,
                                                Selectable::State state) {
    if (state == Selectable::State::Pressed && graphic.pressingSprite) return graphic.pressingSprite;
    if (state == Selectable::State::Disabled && graphic.inactiveSprite) return graphic.inactiveSprite;
    // Also covers the states without a sprite of their own here.
    return graphic.defaultSprite;
}

void ButtonMultipleGraphics::ShowState(Selectable::State state) {
    for (const TargetGraphic& graphic : targets) {
        if (!graphic.target) continue;
        graphic.target->SetSprite(FindSprite(graphic, state));
        // The sprites of different states may differ in size, so the image is resized after each
        // swap.
        if (graphic.target->GetSprite()) graphic.target->SetNativeSize();
    }
}
