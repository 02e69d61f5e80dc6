#pragma once

#include "engine/ui/GridGroup.h"

#include <vector>

class DynamicScroller;
class DynamicScrollerCellView;

/// A line of several cells in a DynamicScroller. It keeps its cells when it shows other entries.
class DynamicScrollerLineView : public GridGroup {
public:
    /// Empties it for other entries.
    void Init(DynamicScroller& owner);
    /// A free cell made from this template, or a new one, behind those that were taken before.
    SceneObject* Take(SceneObject* cellTemplate);
    /// Switches off those that weren't taken.
    void HideUnused();

    DynamicScrollerCellView* GetCellView(int dataIndex) const;

    /// Finds the size of the cells for its present width.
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
