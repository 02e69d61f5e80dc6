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

/// Gives a RecyclingList its entries.
struct IListSource {
    virtual ~IListSource() = default;

    /// A cell that shows the entry, taken from the list and filled:
    ///
    ///     auto* row = list.Take<ChatRow>(message.isMine ? ownRow : otherRow);
    ///     row->Show(message);
    ///     return row->GetObject();
    virtual SceneObject* GetCell(RecyclingList& list, int index) = 0;

    /// Its length along the list. One that isn't known before is measured when the cell is there.
    virtual float GetCellLength([[maybe_unused]] RecyclingList& list, [[maybe_unused]] int index) {
        return -1;
    }
};

/// A list of any number of entries that has only the cells which are seen. It is the content of a ScrollView:
///
///     <scroll rect="fill"><list id="content" direction="Up" spacing="12" padding="24"/></scroll>
///
/// Cells are copies of templates. One that leaves the window shows another entry later. They are as wide as
/// the list and as long as their entries; one that changes its length moves the others.
class RecyclingList : public Component, public ILayoutController {
public:
    enum class Direction {
        Down,
        Up, ///< entry 0 is at the bottom, as the newest message of a chat
        Right
    };

    Direction direction = Direction::Down;
    float spacing = 0;
    Padding padding;
    /// The length of entries that nobody has measured yet.
    float expectedLength = 100;

    /// Shows another source, from its first entry on.
    void Show(IListSource* from, int count);
    int GetCount() const { return lengths.GetCount(); }
    /// There are more or fewer entries at the end. What is seen stays where it is.
    void SetCount(int count);
    /// There are so many new entries before the first. What is seen stays where it is.
    void AddFirst(int count);
    /// Fills the cells anew, all or that of one entry.
    void Refresh();
    void Refresh(int index);

    /// A free cell made from this template, or a new one; switched on.
    SceneObject* Take(SceneObject* cellTemplate);
    template <class T>
    T* Take(const T* cellTemplate) {
        return Take(cellTemplate->GetObject())->template GetComponent<T>();
    }

    /// The cell that shows an entry; none while it isn't seen.
    SceneObject* FindCell(int index) const;
    /// The entries that are seen: from the first to below the end.
    int GetFirst() const { return first; }
    int GetEnd() const { return end; }

    /// Brings an entry to the beginning of the window (0), to its middle (0.5) or to its end (1).
    void JumpTo(int index, float align = 0);

    /// How far the list is scrolled from its beginning, and how far it would be with an entry at such a
    /// place:
    ///
    ///     Tween::Value(list, list->GetPosition(), list->GetPositionOf(40), 0.3f,
    ///     &RecyclingList::SetPosition);
    float GetPosition() const;
    void SetPosition(float distance);
    float GetPositionOf(int index, float align = 0) const;

    void SetLayout(int axis) override;

protected:
    void OnEnabled() override;
    /// Notices that it was scrolled, by whomever.
    void OnLateFrame() override;

private:
    friend Reflection;

    /// A copy of a template.
    struct Cell {
        Ref<SceneObject> object;
        Ref<SceneObject> cellTemplate;
        int index = -1; ///< of the entry that it shows; -1 while it is free
        bool needsRefresh = false;
    };
    /// What stays in its place when lengths change: an entry, so far from where `align` puts it.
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
    ListLengths lengths; ///< with the gap behind each
    std::vector<Cell> cells;
    int first = 0;
    int end = 0;
    /// Kept from the first change until the next layout.
    std::optional<Anchor> anchor;
    bool isArranging = false;

    // What the last layout was made for.
    float lastPosition = 0;
    Vec2 lastViewportSize;
};
