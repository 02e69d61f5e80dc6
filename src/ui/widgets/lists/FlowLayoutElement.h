#pragma once

#include "engine/ui/LayoutElement.h"

/// Tells a FlowLayoutGroup how wide its child is to be.
class FlowLayoutElement : public LayoutElement {
public:
    /// Whether the child always begins a row.
    bool lineBreak = false;
};
