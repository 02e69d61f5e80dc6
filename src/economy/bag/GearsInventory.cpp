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

static constexpr const char* owned = "Owned";

void GearsInventory::OnFirstFrame() {
    Follow<GearsData>(this, &GearsInventory::OnGearsChanged);
}

void GearsInventory::Show() {
    BasePage::Show();
    // The list has to be there before it can be read.
    auto& benches = Inside<TabPages>(*this);
    if (!benches.GetPage()) benches.Open(owned);
    InventoryPage::Show();
}

void GearsInventory::SetOnSelect(const Callback<const GearRecord&>& callback) {
    detailView->onSelect = callback;
    detailView->Setup(detailView->GetData());
    SetAccent(buttonUpgrade, !callback);
    auto& benches = Inside<TabPages>(*this);
    if (callback && benches.GetPage()) benches.Open(owned);
}

bool GearsInventory::IsOutdated() const {
    return GameServerAPI::Store()->GetGears()->IsOutdated();
}

void GearsInventory::OnGearsChanged() {
    // Until all pages are read, what is seen is nearer to the truth.
    if (GearsLoader::Instance()->IsFetching() && list->GetItemCount() > 0) return;
    FillData();
}

void GearsInventory::FillData() {
    std::vector<GearRecord> gears = GameServerAPI::Store()->GetGears()->items;
    std::ranges::stable_sort(gears, &GearRecord::CompareByTypeAndLevel);
    ShowItems(std::move(gears));
}

void GearsInventory::Read() {
    // Told at once when somebody else has begun to read them; they come as they are read then.
    const auto end = [this] { EndReading(GearsLoader::Instance()->IsFetching() || !IsOutdated()); };
    GearsLoader::Instance()->Fetch({this, end});
}

void GearsInventory::OnChosen(const GearRecord& gear) {
    const bool canGrow = gear.level <= RemoteConfigRoot::Current().gear.GetHighestUpgradeLevel();
    growing->SetActive(canGrow);
    maxLevelObject->SetActive(!canGrow);
    buttonUpgrade->GetObject()->SetActive(canGrow);
    nextView->Setup(gear.GetNextLevel());
}

void GearsInventory::OnClickUpgrade() {
    const std::optional<GearRecord> gear = detailView->GetData();
    Inside<TabPages>(*this).Open("Upgrade");
    upgradeView->Take(*gear);
}
