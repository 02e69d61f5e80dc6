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

/// A tab of the inventory: all that the player has of a kind at the left, and the chosen one large at the
/// right. The choice belongs to the thing itself, wherever it stands once the list is read anew. An entry is
/// a cell with the same view on it that shows the chosen one:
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
    /// Asks the server, and ends with EndReading.
    virtual void Read() = 0;
    void EndReading(bool isRead, const std::string& problem = "");
    /// Shows what is known now.
    virtual void FillData() = 0;
    /// By what a thing is known again.
    virtual std::string GetKey(const Item& item) const = 0;
    /// The detail view shows it already.
    virtual void OnItemChosen(const Item&) {}

    /// Goes on with the chosen one, or with the first when that is gone.
    void ShowItems(std::vector<Item> items);

    Ref<EntryList> list;
    Ref<View> detailView;
    /// The key of the chosen one.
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
