#include "ui/framework/UIFader.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "ui/framework/BaseUIView.h"

REFLECT(UIFader, Image) {}

static constexpr Color faderColor = {0.06f, 0.11f, 0.14f, 1};

void UIFader::PutUnder(BaseUIView* top) {
    view = top;
    GetObject()->SetActive(top != nullptr);
    if (!top) return;
    const int viewIndex = top->GetObject()->GetSiblingIndex();
    // SetSiblingIndex first removes the fader from the list. If it was below the view, the view's index then
    // decreases by one.
    const bool isBelow = GetObject()->GetSiblingIndex() < viewIndex;
    GetObject()->SetSiblingIndex(isBelow ? viewIndex - 1 : viewIndex);
    SetColor(faderColor.WithAlpha(top->GetViewProperty().FaderAlpha));
    MarkChanged();
}

void UIFader::OnPointerClick(const PointerEvent&) {
    const bool isSeen = GetColor().a > 0;
    if (isSeen && view && view->GetViewProperty().TapFaderToClose) view->Hide(ViewTransitionType::None);
}

void UIFader::Paint(Painter& painter) {
    if (GetColor().a > 0) Image::Paint(painter);
}
