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
    button->onStateChanged.Set(this, &ButtonMultipleGraphics::Show);
    Show(button->GetState());
}

void ButtonMultipleGraphics::Show(Selectable::State state) {
    for (const TargetGraphic& one : targets) {
        if (!one.target) continue;
        auto sprite = state == Selectable::State::Pressed    ? one.pressingSprite
                      : state == Selectable::State::Disabled ? one.inactiveSprite
                                                             : nullptr;
        one.target->SetSprite(sprite ? sprite : one.defaultSprite);
        if (one.target->GetSprite()) one.target->SetNativeSize();
    }
}
