#include "ui/framework/UIFader.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "ui/framework/BaseUIView.h"

REFLECT(UIFader, Image) {}

static constexpr Color night = {0.06f, 0.11f, 0.14f, 1};

void UIFader::PutUnder(BaseUIView* top) {
    view = top;
    GetObject()->SetActive(top != nullptr);
    if (!top) return;
    const int place = top->GetObject()->GetSiblingIndex();
    GetObject()->SetSiblingIndex(GetObject()->GetSiblingIndex() < place ? place - 1 : place);
    SetColor(night.WithAlpha(top->GetViewProperty().FaderAlpha));
    MarkChanged();
}

void UIFader::OnPointerClick(const PointerEvent&) {
    const bool isSeen = GetColor().a > 0;
    if (isSeen && view && view->GetViewProperty().TapFaderToClose) view->Hide(ViewTransitionType::None);
}

void UIFader::Paint(Painter& painter) {
    if (GetColor().a > 0) Image::Paint(painter);
}
