/*
 * Shows one player in a row that may be reused for another. Show stores the address first, and the
 * name, tier and busy state are all looked up by it. FriendChanges reports when a change starts or
 * ends, and UpdateBusy then swaps the buttons for the waiting sign.
 */
#include "social/friends/PlayerView.h"

#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"
#include "models/GameProfilesData.h"
#include "social/friends/FriendChanges.h"
#include "store/GameProfileStateCache.h"
#include "ui/framework/Follow.h"
#include "ui/framework/UIManager.h"
#include "ui/people/ProfileViewData.h"
#include "ui/people/UserTierView.h"

REFLECT(PlayerView, DynamicScrollerCellView) {
    FIELDS(tierView, textAddress, textName, buttons, waiting);
    METHODS(OnViewProfile, OnClickUnblock);
}

void PlayerView::OnCreated() {
    // Show needs `changes` through UpdateBusy, so a derived class that overrides OnCreated has to
    // call this one.
    changes = GetComponentInParents<FriendChanges>();
    changes->onBusyChanged.Add(this, &PlayerView::UpdateBusy);
    Follow<GameProfilesData>(this, [this] {
        // Without a cached profile, the text stays as UpdateName left it.
        if (GameProfileStateCache::GetProfileSync(address))
            textName->SetText(GameProfileStateCache::GetProfileNameSync(address));
    });
}

void PlayerView::Show(const std::string& player) {
    address = player;
    textAddress->SetText(address);
    tierView->Setup(address);
    UpdateName();
    UpdateBusy();
}

void PlayerView::UpdateName() {
    textName->SetText("…"); // replaced at once if the name is known
    // The answer may come after the row has moved on. If it was requested for A and the row now
    // shows B, the addresses differ and A's name is dropped.
    const auto onName = [this, requested = address](const std::string& name) {
        if (requested == address) textName->SetText(name);
    };
    GameProfileStateCache::Instance()->GetProfileNameAsync(address, {this, onName});
}

void PlayerView::UpdateBusy() {
    const bool isBusy = changes->IsBusy(address);
    buttons->SetActive(!isBusy);
    waiting->SetActive(isBusy);
}

void PlayerView::OnClickUnblock() {
    changes->Unblock(address);
}

void PlayerView::OpenProfile(const std::string& player) {
    UIManager::Instance()->Show(ViewNames::Profile, {.initData = ProfileViewData{player}});
}
