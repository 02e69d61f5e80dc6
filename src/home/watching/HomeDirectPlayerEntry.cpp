/*
 * Fills one row with a player's state and turns button presses into events that carry the player's
 * id. A row can be given another player while a name is still loading, so the address member
 * always holds the current player and late names are checked against it.
 */
#include "home/watching/HomeDirectPlayerEntry.h"

#include "app/HomeEvents.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"
#include "store/GameProfileStateCache.h"

REFLECT(HomeDirectPlayerEntry, DynamicScrollerCellView) {
    FIELDS(nameText, addressText, battling, idle, addedGO, noneGO);
    METHODS(OnWatchButtonClicked, OnAddButtonClicked, OnDeleteButtonClicked);
}

void HomeDirectPlayerEntry::Show(const SuggestedPlayer& player) {
    address = player.address;
    battling->SetActive(player.isBattling);
    idle->SetActive(!player.isBattling);
    addedGO->SetActive(player.wasAdded);
    noneGO->SetActive(!player.wasAdded);
    // Changes only the displayed text: 0xab12 is shown as vantu:ab12, while the events still send
    // 0xab12. Other ids are shown as they are.
    addressText->SetText(address.starts_with("0x") ? "vantu:" + address.substr(2) : address);
    // Removes the name of the row's previous player, which would otherwise stay until the new one
    // arrives, or for good if there is no profile.
    nameText->SetText("");
    const auto onNameLoaded = [this, requested = address](const std::string& name) {
        // Without a profile, the name is the id, which the row shows anyway.
        if (requested == address && name != address) nameText->SetText(name);
    };
    GameProfileStateCache::Instance()->GetProfileNameAsync(address, {this, onNameLoaded});
}

void HomeDirectPlayerEntry::OnWatchButtonClicked() {
    HomeEvents::Emit(HomeEventId::OnStartListenAddress, address);
}
void HomeDirectPlayerEntry::OnAddButtonClicked() {
    HomeEvents::Emit(HomeEventId::OnAddDirectAddress, address);
}
void HomeDirectPlayerEntry::OnDeleteButtonClicked() {
    HomeEvents::Emit(HomeEventId::OnRemoveDirectAddress, address);
}
