/*
 * Resizes a rectangle to a ratio of width to height, based on one of its own sides or on the room
 * in its parent. Setters and component events all lead to Fit, which ignores calls set off by its
 * own changes.
 */
#include "engine/ui/AspectFitter.h"

#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"

REFLECT(AspectFitter::Mode) {
    VALUES(None, WidthControlsHeight, HeightControlsWidth, FitInParent, EnvelopeParent);
}
REFLECT(AspectFitter, Component) {
    PROPERTY(aspectMode, GetMode, SetMode).Open();
    PROPERTY(aspectRatio, GetRatio, SetRatio).Open();
}

void AspectFitter::SetMode(Mode value) {
    mode = value;
    // While disabled, the value is only stored; OnEnabled applies it.
    if (IsActiveAndEnabled()) Fit();
}

void AspectFitter::SetRatio(float value) {
    ratio = value;
    if (IsActiveAndEnabled()) Fit();
}

void AspectFitter::Fit() {
    RectTransform* rect = GetRectTransform();
    // The changes below call OnResized, which mustn't start another fit.
    if (!rect || ratio <= 0 || isFitting || !IsActiveAndEnabled()) return;
    isFitting = true;
    if (mode == Mode::WidthControlsHeight) {
        rect->SetSize(1, rect->GetSize().x / ratio); // the height
    } else if (mode == Mode::HeightControlsWidth) {
        rect->SetSize(0, rect->GetSize().y * ratio); // the width
    } else if (mode != Mode::None) {
        // With stretched anchors, the rectangle is notified when its parent is resized.
        rect->SetAnchors({0, 0}, {1, 1});
        rect->SetAnchoredPosition({});
        const Vec2 room = rect->GetParentRect().Size();
        // In a parent of 200 x 100 with a ratio of 1, the room is wide. FitInParent keeps the
        // height and gives 100 x 100, EnvelopeParent keeps the width and gives 200 x 200.
        const bool isWide = room.x > room.y * ratio;
        const bool keepsHeight = mode == Mode::FitInParent ? isWide : !isWide;
        rect->SetSize(keepsHeight ? Vec2{room.y * ratio, room.y} : Vec2{room.x, room.x / ratio});
    }
    isFitting = false;
}
