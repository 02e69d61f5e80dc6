#pragma once

#include "ui/widgets/lists/DynamicScroller.h"

class ListNotice;
class LoadingCircle;

enum class LoadingScrollerMode { FixedData, Idle, Loading, Empty, Failed };

/// Base class of long lists that load more while the player scrolls. It reports how far the player has
/// scrolled, gives all cells the template's size, and shows a notice while there are no entries: that the
/// list is loading, empty, or failed to load. Derived classes fill the cells (GetCellView).
class BaseLoadingScroller : public Component, public IDynamicScrollerDelegate {
public:
    /// Sets the number of entries and refreshes the list.
    void SetItemCount(int count);
    int GetItemCount() const { return itemCount; }
    /// Returns the number of entries as a text for titles, or "…" while it isn't known.
    std::string GetCountText() const;
    /// `message` replaces the default notice of an empty or failed list. Existing entries stay visible.
    void SetMode(LoadingScrollerMode mode, const std::string& message = "");
    LoadingScrollerMode GetMode() const { return mode; }

    // The index of the first entry in the first and in the last visible line.
    int MinIndex() const;
    int MaxIndex() const;

    /// Gets the smallest and the largest index that the player has reached. Called in each frame in which the
    /// player is at either of them.
    Callback<int, int> OnReachedIndexAction;
    void ResetReachedIndex(int min, int max);
    void ResetReachedIndex() { ResetReachedIndex(MinIndex(), MinIndex()); }

    /// Text key of the notice in an empty list, which says what belongs there and how to get it.
    std::string emptyText;
    /// Called by "Retry" in a list that failed to load. Without a listener, there is no such button.
    Event<> onRetry;

    int GetCellCount(DynamicScroller&) override { return itemCount; }
    float GetCellSize(DynamicScroller&, int) override { return cellSize; }

protected:
    void OnCreated() override;
    void OnFrame() override;

    Ref<DynamicScroller> scroller;
    Ref<DynamicScrollerCellView> entryTemplate;

private:
    friend Reflection;

    Ref<LoadingCircle> loadingCircle;
    Ref<ListNotice> notice;
    LoadingScrollerMode mode = LoadingScrollerMode::Idle;
    float cellSize = 0;
    int itemCount = 0;
    int lastedReachedMinIndex = 0;
    int lastedReachedMaxIndex = 0;
};
