#pragma once

#include "engine/core/Component.h"

/// Base of the cells of a DynamicScroller, such as rows, cards and avatars.
class DynamicScrollerCellView : public Component {
public:
    /// The index of the entry that it shows; -1 for a template.
    int dataIndex = -1;
};
