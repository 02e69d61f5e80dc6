#pragma once

#include "ui/framework/BaseUIView.h"

/// Tells of the coliseum's chest, for instance to who sees it on the wheel, and leads to where it is won.
class ColiseumChestInfoView : public BaseUIView {
public:
    void OnClickVisitEvent();
};
