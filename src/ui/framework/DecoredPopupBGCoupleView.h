#pragma once

#include "ui/framework/ViewOf.h"

class Graphic;

struct PopupBGCoupleColorData {
    std::string firstHexColor;
    std::string secondHexColor;
};

/// Like DecoredPopupBGView, but in two colours, for two opposing sides.
class DecoredPopupBGCoupleView : public ViewOf<PopupBGCoupleColorData> {
public:
    void SetData(const PopupBGCoupleColorData& data);

protected:
    void OnBeforeShow(const PopupBGCoupleColorData& tints) override;

private:
    friend Reflection;
    Ref<Graphic> firstImg;
    Ref<Graphic> secondImg;
};
