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
    changes = GetComponentInParents<FriendChanges>();
    changes->onBusyChanged.Add(this, &PlayerView::ShowBusy);
    Follow<GameProfilesData>(this, [this] {
        if (GameProfileStateCache::GetProfileSync(address))
            textName->SetText(GameProfileStateCache::GetProfileNameSync(address));
    });
}

void PlayerView::Show(const std::string& player) {
    address = player;
    textAddress->SetText(address);
    tierView->Setup(address);
    ShowName();
    ShowBusy();
}

void PlayerView::ShowName() {
    textName->SetText("…"); // a known name comes at once
    GameProfileStateCache::Instance()->GetProfileNameAsync(
        address, {this, [this, asked = address](const std::string& name) {
                      if (asked == address) textName->SetText(name);
                  }});
}

void PlayerView::ShowBusy() {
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
