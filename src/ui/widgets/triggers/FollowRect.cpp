/*
 * Late in each frame, copies the layout of one rectangle to the others, skipping targets that are
 * null. Without a source, the targets keep their own layout.
 */
#include "ui/widgets/triggers/FollowRect.h"

#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"

REFLECT(FollowRect, Component) {
    OPTIONAL(source, targets);
}

void FollowRect::OnLateFrame() {
    if (!source) return;
    for (const auto& target : targets) {
        if (!target) continue;
        target->SetPivot(source->GetPivot());
        target->SetAnchors(source->GetAnchorMin(), source->GetAnchorMax());
        target->SetSizeDelta(source->GetSizeDelta());
        target->SetAnchoredPosition(source->GetAnchoredPosition());
    }
}
