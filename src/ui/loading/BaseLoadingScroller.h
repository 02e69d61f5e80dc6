#pragma once

#include "ui/widgets/lists/DynamicScroller.h"

class ListNotice;
class LoadingCircle;

enum class LoadingScrollerMode { FixedData, Idle, Loading, Empty, Failed };

/// The base of long lists that are loaded while the player scrolls. It gives the scroller cells of the
/// template's size, tells how far the player has come, and says what is the matter when there is nothing to
/// see: that more is on its way, that nothing is there yet, or that it couldn't be read. Who derives from it
/// fills the cells (GetCellView).
class BaseLoadingScroller : public Component, public IDynamicScrollerDelegate {
public:
    /// The list has changed.
    void SetItemCount(int count);
    int GetItemCount() const { return itemCount; }
    /// For a title. "…" while nobody knows whether there are any.
    std::string GetCountText() const;
    /// The message is what an empty or a failed list says, in place of the usual. What is there already
    /// stays.
    void SetMode(LoadingScrollerMode mode, const std::string& message = "");
    LoadingScrollerMode GetMode() const { return mode; }

    // The first entries of the first and the last line that are seen.
    int MinIndex() const;
    int MaxIndex() const;

    /// Told the smallest and the largest index that the player has reached, in every frame in which he is at
    /// one of these ends.
    Callback<int, int> OnReachedIndexAction;
    void ResetReachedIndex(int min, int max);
    void ResetReachedIndex() { ResetReachedIndex(MinIndex(), MinIndex()); }

    /// What an empty list says: what belongs there, and how to get it. A text's key.
    std::string emptyText;
    /// "Retry" of a list that failed; without a listener there is no such button.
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
