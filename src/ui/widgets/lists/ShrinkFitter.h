#pragma once

#include "engine/core/Component.h"
#include "engine/ui/LayoutElement.h"

/// Scales a row down if its content needs more width than the row has, so that long texts stay readable:
///
///     <row type="ShrinkFitter" rect="center 780x112" align="center" control-width="true"> … </row>
class ShrinkFitter : public Component, public ILayoutController {
public:
    void SetLayout(int axis) override;
};
