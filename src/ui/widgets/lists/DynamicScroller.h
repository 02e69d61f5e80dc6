#pragma once

#include "engine/animation/Tween.h"
#include "engine/ui/RecyclingList.h"
#include "ui/widgets/lists/DynamicScrollerCellView.h"

#include <vector>

class DynamicScroller;
class DynamicScrollerLineView;

/// The entries of a DynamicScroller.
struct IDynamicScrollerDelegate {
    virtual ~IDynamicScrollerDelegate() = default;

    virtual int GetCellCount(DynamicScroller& scroller) = 0;
    /// Its length along the list; with several cells in a line that of the line.
    virtual float GetCellSize(DynamicScroller& scroller, int index) = 0;
    /// A cell taken from the scroller and filled:
    ///
    ///     auto* row = scroller.GetCellView(entryTemplate.Get(), index);
    ///     row->Show(players[index]);
    ///     return row;
    virtual DynamicScrollerCellView* GetCellView(DynamicScroller& scroller, int index) = 0;
    /// The cells are about to be arranged, since something was loaded or scrolled.
    virtual void UpdateScroller(DynamicScroller&) {}
};

/// A RecyclingList that asks a delegate for its entries, can put several of them into a line, and scrolls to
/// an entry before the player's eyes:
///
///     <scroll rect="fill"><scroller id="creatures" cell-per-line="4" spacing="16" padding="24"/></scroll>
///
/// Direction, spacing and padding are those of the list. GetFirst and GetEnd count lines.
class DynamicScroller : public RecyclingList, public IListSource {
public:
    Ref<IDynamicScrollerDelegate> delegate;

    int cellPerLine = 1;
    // The cells of a line, when there are several.
    /// Across the list; 0 takes the length of the line, or what there is room for.
    float customMiniCellSize = 0;
    bool squareMiniCell = false;
    /// Spreads them over the whole line; else they stand together.
    bool flexibleSpacing = true;
    /// Whether a line that isn't full stands in the middle.
    bool centersCells = true;

    /// Asks the delegate for everything anew. What is seen stays in place, unless it goes back to the top.
    /// The callback of the last call is told when the cells are there.
    void ReloadData(bool destroysCells = false, bool backToTop = false, Callback<> reloaded = {});

    /// For the delegate: a free cell made from this template, or a new one. None without a template, which a
    /// configuration may have taken away.
    template <class T>
    T* GetCellView(const T* cellTemplate, int dataIndex) {
        if (!cellTemplate) return nullptr;
        T* cell = TakeCell(cellTemplate->GetObject())->template GetComponent<T>();
        if (cell) cell->dataIndex = dataIndex;
        return cell;
    }
    /// The cell that shows an entry; none while it isn't seen.
    DynamicScrollerCellView* GetCellView(int dataIndex) const;
    std::vector<DynamicScrollerCellView*> GetActiveCells() const;

    /// Scrolls to an entry, at the beginning of the window (0), in its middle (0.5) or at its end (1). A long
    /// way is cut short. Touching the list ends the ride; then nobody is called back.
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

    /// What lines are copied from, and the one that is being filled.
    Ref<DynamicScrollerLineView> lineTemplate;
    Ref<DynamicScrollerLineView> line;
    Callback<> onReloaded;
    Tween jump;
    float jumpPosition = 0; ///< Where it has brought the list so far.
};
