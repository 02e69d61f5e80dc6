/*
 * Tints the background on showing, if a colour is given, or through SetData.
 */
#include "ui/framework/DecoredPopupBGView.h"

#include "engine/core/Colors.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Graphic.h"

REFLECT(DecoredPopupBGView, BaseUIView) {
    FIELDS(background);
}

void DecoredPopupBGView::OnBeforeShow(const PopupBGColorData& tint) {
    if (!tint.hexColor.empty()) SetData(tint);
}

void DecoredPopupBGView::SetData(const PopupBGColorData& data) {
    background->SetColor(ParseColor(data.hexColor));
}

Color DecoredPopupBGView::ParseColor(const std::string& hexColor) {
    // This is what remains for text that isn't a colour. Its alpha of 0 makes the graphic
    // invisible.
    Color color = {0, 0, 0, 0};
    Colors::Read(hexColor, color);
    return color;
}
