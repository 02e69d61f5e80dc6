/*
 * Handles the type tabs and the sending of gear actions for the pages derived from it. A tab that
 * is turned on, or a call to SelectType, sets gearType and then calls OnTypeSelected, where the
 * derived page updates itself. Send wraps the page's callback, so that a success also requests the
 * new balances.
 */
#include "economy/bag/GearPanel.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/ToggleGroup.h"
#include "roster/GearsLoader.h"
#include "store/GameServerAPI.h"
#include "store/actions/ShopActions.h"

#include <algorithm>

REFLECT(GearPanel, BasePage) {
    FIELDS(types);
}

void GearPanel::OnCreated() {
    for (Toggle* tab : types->GetToggles()) {
        tab->onValueChanged.Set(this, [this, type = tab->GetObject()->name](bool isOn) {
            if (isOn) SelectType(type);
        });
    }
}

void GearPanel::Show() {
    BasePage::Show();
    SelectType("");
}

void GearPanel::SelectType(const std::string& type) {
    const auto tabs = types->GetToggles();
    const auto found =
        std::ranges::find(tabs, type, [](const Toggle* tab) { return tab->GetObject()->name; });
    // Needs at least one tab, since an empty list has no front().
    Toggle* chosenTab = found == tabs.end() ? tabs.front() : *found;
    // Silently, because the handler set in OnCreated would otherwise call SelectType a second
    // time.
    chosenTab->SetValueSilently(true);
    gearType = chosenTab->GetObject()->name;
    OnTypeSelected();
}

void GearPanel::Send(const ActionPtr& gearAction, const Callback<const ActionPtr&>& onDone) {
    // Only called after a success. After a refusal or a lost response, `reread` loads the balances.
    const auto finish = [onDone](const ActionPtr& action) {
        GameServerAPI::Dispatch(StoreActions::GetCurrencies());
        onDone(action);
    };
    const auto rereadGears = [] { return GearsLoader::Instance()->Refetch(); };
    change.Send(
        {gearAction}, {this, finish},
        {.reread = &StoreActions::GetCurrencies, .rereadMore = rereadGears, .rereadsAfterRefusal = true});
}
