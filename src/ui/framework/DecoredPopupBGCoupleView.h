#pragma once

#include "ui/framework/ViewOf.h"

class Graphic;

struct PopupBGCoupleColorData {
    std::string firstHexColor;
    std::string secondHexColor;
};

/// The same background as DecoredPopupBGView in two colours, for two sides that meet.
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
