#pragma once

#include "engine/core/SceneObject.h"
#include "ui/loading/BasePage.h"
#include "ui/loading/EntryList.h"
#include "ui/widgets/motion/Hop.h"

#include <algorithm>
#include <optional>
#include <string>
#include <utility>
#include <vector>

/// A tab of the inventory, with everything of one kind that the player owns. The list is on the left, the
/// details of the selected item on the right. The selection follows the item by its key, even if its position
/// changes when the list is reloaded. The list's rows are cells with the same view class as the details:
///
///     <image id="entryTemplate" type="DynamicScrollerCellView, StickerView, Button" on-click="OnClick" …/>
template <class View, class Item>
class InventoryPage : public BasePage {
public:
    void Show() override {
        BasePage::Show();
        if (IsOutdated()) OnRefresh();
    }
    void OnRefresh() override {
        if (isReading) return;
        isReading = true;
        list->SetMode(LoadingScrollerMode::Loading);
        Read();
    }

protected:
    virtual bool IsOutdated() const = 0;
    /// Loads the items from the server, and then calls EndReading.
    virtual void Read() = 0;
    void EndReading(bool isRead, const std::string& problem = "");
    /// Shows the items that are in the store.
    virtual void FillData() = 0;
    /// Identifies an item after the list has been reloaded.
    virtual std::string GetKey(const Item& item) const = 0;
    /// Called after the detail view has been updated.
    virtual void OnItemChosen(const Item&) {}

    /// Keeps the selected item, or selects the first one if that no longer exists.
    void ShowItems(std::vector<Item> items);

    Ref<EntryList> list;
    Ref<View> detailView;
    /// The key of the selected item.
    std::string currentKey;

private:
    void Choose(const Item& item) {
        currentKey = GetKey(item);
        detailView->Setup(item);
        OnItemChosen(item);
    }
    void OnClickItem(View* clicked);

    bool isReading = false;
};

template <class View, class Item>
void InventoryPage<View, Item>::ShowItems(std::vector<Item> items) {
    const auto getKey = [this](const Item& item) { return GetKey(item); };
    const auto current = std::ranges::find(items, currentKey, getKey);
    detailView->GetObject()->SetActive(!items.empty());
    if (!items.empty()) Choose(current == items.end() ? items.front() : *current);
    const auto showRow = [this](const DynamicScrollerCellView& cell, const Item& item) {
        auto* view = cell.GetComponent<View>();
        view->Setup(item);
        view->SetSelected(GetKey(item) == currentKey);
        view->onClick.Set(this, &InventoryPage::OnClickItem);
    };
    list->Show<DynamicScrollerCellView>(std::move(items), showRow);
    if (isReading) list->SetMode(LoadingScrollerMode::Loading);
}

template <class View, class Item>
void InventoryPage<View, Item>::EndReading(bool isRead, const std::string& problem) {
    isReading = false;
    FillData();
    if (!isRead) list->SetMode(LoadingScrollerMode::Failed, problem);
}

template <class View, class Item>
void InventoryPage<View, Item>::OnClickItem(View* clicked) {
    const std::optional<Item> item = clicked->GetData();
    Choose(*item);
    Hop(detailView);
    for (const DynamicScrollerCellView* cell : list->GetRows<DynamicScrollerCellView>()) {
        auto* view = cell->GetComponent<View>();
        view->SetSelected(view == clicked);
    }
}
