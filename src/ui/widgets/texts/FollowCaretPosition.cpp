/*
 * Takes the caret's place on the screen in each late frame, converts it to world space and then to
 * local space, and moves the target there horizontally.
 */
#include "ui/widgets/texts/FollowCaretPosition.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputField.h"
#include "engine/ui/InputView.h"

REFLECT(FollowCaretPosition, Component) {
    OPTIONAL(inputField);
    FIELDS(target, offset);
}

void FollowCaretPosition::OnFirstFrame() {
    if (!inputField) inputField = GetComponentInChildren<InputField>();
}

void FollowCaretPosition::OnLateFrame() {
    if (!inputField || !target || !target->GetObject()->IsActiveInTree()) return;
    const Canvas* canvas = Canvas::Of(target->GetObject());
    if (!canvas) return;
    const Vec2 caret = canvas->ScreenToWorld(inputField->view->GetCaretOnScreen().Min());
    // A local position is relative to the parent, so the parent's space is needed here, not the
    // target's own.
    const Vec2 place = target->GetObject()->GetParent()->GetTransform()->ToLocal(caret);
    target->SetLocalPosition({place.x + offset.x, target->GetLocalPosition().y});
}
