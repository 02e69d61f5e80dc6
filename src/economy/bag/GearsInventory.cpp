#include "economy/bag/GearsInventory.h"

#include "economy/bag/GearUpgradeView.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "roster/GearsLoader.h"
#include "store/GameServerAPI.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/Follow.h"
#include "ui/widgets/choices/Accent.h"
#include "ui/widgets/choices/TabPages.h"

#include <algorithm>

REFLECT(GearsInventory, BasePage) {
    FIELDS(list, detailView, nextView, growing, maxLevelObject, buttonUpgrade, upgradeView);
    METHODS(OnRefresh, OnClickUpgrade);
}

static constexpr const char* ownedGearsTab = "Owned";

void GearsInventory::OnFirstFrame() {
    Follow<GearsData>(this, &GearsInventory::OnGearsChanged);
}

void GearsInventory::Show() {
    BasePage::Show();
    // First open the page with the list, since InventoryPage::Show may start loading it.
    auto& tabs = Inside<TabPages>(*this);
    if (!tabs.GetPage()) tabs.Open(ownedGearsTab);
    InventoryPage::Show();
}

void GearsInventory::SetOnSelect(const Callback<const GearRecord&>& callback) {
    detailView->onSelect = callback;
    detailView->Setup(detailView->GetData());
    SetAccent(buttonUpgrade, !callback);
    auto& tabs = Inside<TabPages>(*this);
    if (callback && tabs.GetPage()) tabs.Open(ownedGearsTab);
}

bool GearsInventory::IsOutdated() const {
    return GameServerAPI::Store()->GetGears()->IsOutdated();
}

void GearsInventory::OnGearsChanged() {
    // The store has only the first pages until the loader is done, so the old list is more complete.
    if (GearsLoader::Instance()->IsFetching() && list->GetItemCount() > 0) return;
    FillData();
}

void GearsInventory::FillData() {
    std::vector<GearRecord> gears = GameServerAPI::Store()->GetGears()->items;
    std::ranges::stable_sort(gears, &GearRecord::CompareByTypeAndLevel);
    ShowItems(std::move(gears));
}

void GearsInventory::Read() {
    const auto onFetched = [this] {
        // If another page has already started loading, Fetch calls this at once. That's no failure, since
        // OnGearsChanged will show the gears when they arrive.
        const bool isStillLoading = GearsLoader::Instance()->IsFetching();
        const bool hasFailed = !isStillLoading && IsOutdated();
        EndReading(!hasFailed);
    };
    GearsLoader::Instance()->Fetch({this, onFetched});
}

void GearsInventory::OnItemChosen(const GearRecord& gear) {
    const bool canUpgrade = gear.level <= RemoteConfigRoot::Current().gear.GetHighestUpgradeLevel();
    growing->SetActive(canUpgrade);
    maxLevelObject->SetActive(!canUpgrade);
    buttonUpgrade->GetObject()->SetActive(canUpgrade);
    nextView->Setup(gear.GetNextLevel());
}

void GearsInventory::OnClickUpgrade() {
    const std::optional<GearRecord> gear = detailView->GetData();
    Inside<TabPages>(*this).Open("Upgrade");
    upgradeView->ToggleGear(*gear);
}
