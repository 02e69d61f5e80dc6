#pragma once

#include "engine/ui/GridGroup.h"

#include <vector>

class DynamicScroller;
class DynamicScrollerCellView;

/// A line of several cells in a DynamicScroller. Its cells are reused when it shows other entries.
class DynamicScrollerLineView : public GridGroup {
public:
    /// Prepares the line for other entries: all its cells are free again.
    void Init(DynamicScroller& owner);
    /// Returns a cell made from this template, either a free one or a new one, and puts it after those that
    /// were taken before.
    SceneObject* Take(SceneObject* cellTemplate);
    /// Deactivates the cells that are still free.
    void HideUnused();

    DynamicScrollerCellView* GetCellView(int dataIndex) const;

    /// Calculates the size of the cells from the line's current size.
    void SetLayout(int axis) override;

private:
    struct Cell {
        Ref<SceneObject> object;
        Ref<SceneObject> cellTemplate;
    };

    Ref<DynamicScroller> scroller;
    std::vector<Cell> cells;
    std::size_t usedCount = 0;
};
