#include "ui/framework/DecoredPopupBGCoupleView.h"

#include "engine/core/Reflect.h"
#include "engine/ui/Graphic.h"
#include "ui/framework/DecoredPopupBGView.h"

REFLECT(DecoredPopupBGCoupleView, BaseUIView) {
    FIELDS(firstImg, secondImg);
}

void DecoredPopupBGCoupleView::OnBeforeShow(const Any& data) {
    if (const auto* tints = data.As<PopupBGCoupleColorData>()) SetData(*tints);
}

void DecoredPopupBGCoupleView::SetData(const PopupBGCoupleColorData& data) {
    firstImg->SetColor(DecoredPopupBGView::ReadColor(data.firstHexColor));
    secondImg->SetColor(DecoredPopupBGView::ReadColor(data.secondHexColor));
}
