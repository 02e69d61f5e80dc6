#pragma once

#include "engine/ui/LayoutElement.h"

/// Sets the width of its object in a FlowLayoutGroup.
class FlowLayoutElement : public LayoutElement {
public:
    /// Whether the object always starts a new row.
    bool lineBreak = false;
};
