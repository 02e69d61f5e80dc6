#pragma once

#include "ui/framework/BaseUIView.h"

/// Describes the coliseum's chest, for instance as a prize of the wheel. Its button opens the coliseum.
class ColiseumChestInfoView : public BaseUIView {
public:
    void OnClickVisitEvent();
};
