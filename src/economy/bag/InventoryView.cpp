/*
 * Prepares the inventory's tabs each time the view is shown. It passes the caller's callbacks to
 * the artifact and gear pages, hides the gear tab if the config disables gears, and opens the tab
 * that the caller asked for. A refresh goes to the page that is open.
 */
#include "economy/bag/InventoryView.h"

#include "economy/bag/ArtifactsInventory.h"
#include "economy/bag/GearsInventory.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/ToggleGroup.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/widgets/choices/TabPages.h"

REFLECT(InventoryView, BaseUIView) {
    FIELDS(tabs, artifactsInventory, gearsInventory);
}

void InventoryView::OnBeforeShow(const ViewData& data) {
    // Set on each showing, even if empty, so that a callback from an earlier caller doesn't
    // remain.
    artifactsInventory->SetOnSelect(data.onSelectArtifact);
    gearsInventory->SetOnSelect(data.onSelectGear);
    for (const Toggle* tab : tabs->GetToggles()) {
        const std::string& name = tab->GetObject()->name;
        const bool isEnabled = name != "Gear" || RemoteConfigRoot::Current().gear.enable;
        tab->GetObject()->SetActive(isEnabled);
        // Callers may pass a part of the name.
        const bool isWanted = !data.tab.empty() && name.find(data.tab) != name.npos;
        // A disabled tab isn't opened, even if the caller asks for it.
        if (isEnabled && isWanted) Inside<TabPages>(*this).Open(name);
    }
}

void InventoryView::OnRefresh() {
    if (BasePage* page = Inside<TabPages>(*this).GetPage()) page->OnRefresh();
}
