#pragma once

#include "engine/animation/Tween.h"
#include "engine/ui/RecyclingList.h"
#include "ui/widgets/lists/DynamicScrollerCellView.h"

#include <vector>

class DynamicScroller;
class DynamicScrollerLineView;

/// Provides the entries of a DynamicScroller.
struct IDynamicScrollerDelegate {
    virtual ~IDynamicScrollerDelegate() = default;

    virtual int GetCellCount(DynamicScroller& scroller) = 0;
    /// The entry's length along the list. If there are several cells per line, `index` is that of a line.
    virtual float GetCellSize(DynamicScroller& scroller, int index) = 0;
    /// Returns a cell that shows the entry, taken from the scroller and filled:
    ///
    ///     auto* row = scroller.GetCellView(entryTemplate.Get(), index);
    ///     row->Show(players[index]);
    ///     return row;
    virtual DynamicScrollerCellView* GetCellView(DynamicScroller& scroller, int index) = 0;
    /// Called before the cells are arranged, for instance after loading or scrolling.
    virtual void UpdateScroller(DynamicScroller&) {}
};

/// A RecyclingList that gets its entries from a delegate, can put several of them into one line, and can
/// scroll to an entry smoothly:
///
///     <scroll rect="fill"><scroller id="creatures" cell-per-line="4" spacing="16" padding="24"/></scroll>
///
/// Direction, spacing and padding are inherited. So are GetFirst and GetEnd, which count lines here.
class DynamicScroller : public RecyclingList, public IListSource {
public:
    Ref<IDynamicScrollerDelegate> delegate;

    int cellPerLine = 1;
    // The cells of a line, if there are several:
    /// Their size across the list. 0 makes them square, or narrower if they wouldn't fit.
    float customMiniCellSize = 0;
    bool squareMiniCell = false;
    /// Whether they are spread over the whole line. Otherwise, they are `spacing` apart.
    bool flexibleSpacing = true;
    /// Whether the cells of an incomplete line are centred.
    bool centersCells = true;

    /// Gets all entries from the delegate again. The visible ones stay in place, unless `backToTop` is true.
    /// `reloaded` is called once the new cells are arranged, or never if ReloadData is called again before.
    void ReloadData(bool destroysCells = false, bool backToTop = false, Callback<> reloaded = {});

    /// Called by the delegate. Returns a cell made from this template, either a free one or a new one.
    /// Returns null if the template is null, since a remote patch may have removed it.
    template <class T>
    T* GetCellView(const T* cellTemplate, int dataIndex) {
        if (!cellTemplate) return nullptr;
        T* cell = TakeCell(cellTemplate->GetObject())->template GetComponent<T>();
        if (cell) cell->dataIndex = dataIndex;
        return cell;
    }
    /// The cell that shows an entry; null if the entry isn't visible.
    DynamicScrollerCellView* GetCellView(int dataIndex) const;
    std::vector<DynamicScrollerCellView*> GetActiveCells() const;

    /// Scrolls smoothly until an entry is at the start (0), in the middle (0.5) or at the end (1) of the
    /// window. If it is far away, the first part of the way is skipped. If the player scrolls meanwhile, the
    /// jump ends, and `completed` isn't called.
    void JumpToDataIndex(int dataIndex, float offsetFromBegin = 0, Callback<> completed = {},
                         float seconds = 0.4f);

    SceneObject* GetCell(RecyclingList& list, int index) override;
    float GetCellLength(RecyclingList& list, int index) override;
    void SetLayout(int axis) override;

protected:
    void OnCreated() override;

private:
    void DestroyCells();
    SceneObject* TakeCell(SceneObject* cellTemplate);
    SceneObject* FillLine(int index);

    Ref<DynamicScrollerLineView> lineTemplate;
    /// The line that is being filled.
    Ref<DynamicScrollerLineView> line;
    Callback<> onReloaded;
    Tween jump;
    float jumpPosition = 0; ///< The position to which the jump has scrolled the list.
};
