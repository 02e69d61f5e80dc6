#pragma once

#include "engine/core/Math.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/ListLengths.h"
#include "engine/ui/Padding.h"

#include <algorithm>
#include <optional>
#include <vector>

class RectTransform;
class RecyclingList;

/// Provides the entries of a RecyclingList.
struct IListSource {
    virtual ~IListSource() = default;

    /// Takes a cell from the list, fills it with the entry's content and returns it:
    ///
    ///     auto* row = list.Take<ChatRow>(message.isMine ? ownRow : otherRow);
    ///     row->Show(message);
    ///     return row->GetObject();
    virtual SceneObject* GetCell(RecyclingList& list, int index) = 0;

    /// The entry's length along the list. If it is negative, the cell is measured once it is filled.
    virtual float GetCellLength([[maybe_unused]] RecyclingList& list, [[maybe_unused]] int index) {
        return -1;
    }
};

/// A list of any length that only creates cells for the visible entries. It is the content of a ScrollView:
///
///     <scroll rect="fill"><list id="content" direction="Up" spacing="12" padding="24"/></scroll>
///
/// Cells are copies of templates. Once a cell has left the window, it is reused for another entry. Cells are
/// as wide as the list and as long as their entries; if one changes its length, the others move.
class RecyclingList : public Component, public ILayoutController {
public:
    enum class Direction {
        Down,
        Up, ///< entry 0 is at the bottom, like the newest message of a chat
        Right
    };

    Direction direction = Direction::Down;
    float spacing = 0;
    Padding padding;
    /// The assumed length of entries that haven't been measured yet.
    float expectedLength = 100;

    /// Shows the entries of another source, starting with the first.
    void Show(IListSource* from, int count);
    int GetCount() const { return lengths.GetCount(); }
    /// Adds or removes entries at the end. Visible entries stay in place.
    void SetCount(int count);
    /// Adds this many entries before the first. Visible entries stay in place.
    void AddFirst(int count);
    /// Fills all cells again, or only the cell of one entry.
    void Refresh();
    void Refresh(int index);

    /// Returns an active cell made from this template, either a free one or a new one.
    SceneObject* Take(SceneObject* cellTemplate);
    template <class T>
    T* Take(const T* cellTemplate) {
        return Take(cellTemplate->GetObject())->template GetComponent<T>();
    }

    /// The cell that shows an entry; null if the entry isn't visible.
    SceneObject* FindCell(int index) const;
    /// The visible entries, from GetFirst up to but not including GetEnd.
    int GetFirst() const { return first; }
    int GetEnd() const { return end; }

    /// Scrolls an entry to the start (0), the middle (0.5) or the end (1) of the window.
    void JumpTo(int index, float align = 0);

    /// GetPosition returns how far the list is scrolled from its start. GetPositionOf returns the position
    /// that JumpTo would scroll to. Together, they allow smooth scrolling:
    ///
    ///     Tween::Value(list, list->GetPosition(), list->GetPositionOf(40), 0.3f,
    ///                  &RecyclingList::SetPosition);
    float GetPosition() const;
    void SetPosition(float distance);
    float GetPositionOf(int index, float align = 0) const;

    void SetLayout(int axis) override;

protected:
    void OnEnabled() override;
    /// Notices if the list was scrolled, whatever the cause.
    void OnLateFrame() override;

private:
    friend Reflection;

    struct Cell {
        Ref<SceneObject> object;
        Ref<SceneObject> cellTemplate;
        int index = -1; ///< of the entry that it shows; negative if it shows none
        bool needsRefresh = false;
    };
    /// An entry that stays in place while lengths change. It is at `distance` from where JumpTo would put it
    /// with this `align`.
    struct Anchor {
        int index = 0;
        float align = 0;
        float distance = 0;
    };

    struct Orientation;

    const Orientation& GetOrientation() const;
    float GetWindowLength() const;
    float GetLength() const;
    float GetScrollLength() const { return std::max(0.0f, GetLength() - GetWindowLength()); }
    float GetPositionFor(const Anchor& at) const;

    void AnchorToStart(RectTransform& rect, const Padding& sides) const;
    void UpdateKnownLengths();
    void RequestLayout();
    Anchor FindAnchor() const;

    void Arrange();
    bool Fill();
    bool FillCell(int index);
    SceneObject* GetCellFromSource(int index);
    bool Measure(int index, const SceneObject& cell);
    void PlaceCells();

    Ref<IListSource> source;
    ListLengths lengths; ///< each includes the spacing after the entry
    std::vector<Cell> cells;
    int first = 0;
    int end = 0;
    /// The entry that the next layout keeps in place. Set by the first change since the last layout.
    std::optional<Anchor> anchor;
    bool isArranging = false;

    // The state at the last layout.
    float lastPosition = 0;
    Vec2 lastViewportSize;
};
