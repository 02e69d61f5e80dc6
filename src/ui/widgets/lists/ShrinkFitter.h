#pragma once

#include "engine/core/Component.h"
#include "engine/ui/LayoutElement.h"

/// Makes a row smaller as a whole where it asks for more width than it has, so that texts of any length can
/// be read:
///
///     <row type="ShrinkFitter" rect="center 780x112" align="center" control-width="true"> … </row>
class ShrinkFitter : public Component, public ILayoutController {
public:
    void SetLayout(int axis) override;
};
