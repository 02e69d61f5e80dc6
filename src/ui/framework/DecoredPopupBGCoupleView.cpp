/*
 * Tints two graphics, each from its own hex colour, on showing or through SetData.
 */
#include "ui/framework/DecoredPopupBGCoupleView.h"

#include "engine/core/Reflect.h"
#include "engine/ui/Graphic.h"
#include "ui/framework/DecoredPopupBGView.h"

REFLECT(DecoredPopupBGCoupleView, BaseUIView) {
    FIELDS(firstImg, secondImg);
}

void DecoredPopupBGCoupleView::OnBeforeShow(const PopupBGCoupleColorData& tints) {
    // The first colour alone decides: if it is empty, both graphics keep their present tint.
    if (!tints.firstHexColor.empty()) SetData(tints);
}

void DecoredPopupBGCoupleView::SetData(const PopupBGCoupleColorData& data) {
    firstImg->SetColor(DecoredPopupBGView::ParseColor(data.firstHexColor));
    secondImg->SetColor(DecoredPopupBGView::ParseColor(data.secondHexColor));
}
