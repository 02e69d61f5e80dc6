#pragma once

#include "engine/core/Component.h"

/// The base of what a DynamicScroller shows: one row, card or avatar.
class DynamicScrollerCellView : public Component {
public:
    /// The entry that it shows; -1 for a template.
    int dataIndex = -1;
};
