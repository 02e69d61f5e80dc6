#pragma once

#include "ui/widgets/lists/DynamicScroller.h"

class LoadingCircle;

enum class LoadingScrollerMode { FixedData, Idle, Loading };

/// The base of long lists that are loaded while the player scrolls. It gives the scroller cells of the
/// template's size, shows that more is on its way, and tells how far the player has come. Who derives from it
/// fills the cells (GetCellView).
class BaseLoadingScroller : public Component, public IDynamicScrollerDelegate {
public:
    /// The list has changed.
    void SetItemCount(int count);
    int GetItemCount() const { return itemCount; }
    void SetMode(LoadingScrollerMode mode);

    // The first entries of the first and the last line that are seen.
    int MinIndex() const;
    int MaxIndex() const;

    /// Told the smallest and the largest index that the player has reached, in every frame in which he is at
    /// one of these ends.
    Callback<int, int> OnReachedIndexAction;
    void ResetReachedIndex(int min, int max);
    void ResetReachedIndex() { ResetReachedIndex(MinIndex(), MinIndex()); }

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
    float cellSize = 0;
    int itemCount = 0;
    int lastedReachedMinIndex = 0;
    int lastedReachedMaxIndex = 0;
};
