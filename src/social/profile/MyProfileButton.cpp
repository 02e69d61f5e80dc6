#include "social/profile/MyProfileButton.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "models/LoginData.h"
#include "models/modes/LeaderboardDataV2.h"
#include "store/GameProfileStateCache.h"
#include "store/GameServerAPI.h"
#include "ui/framework/Follow.h"
#include "ui/framework/UIManager.h"
#include "ui/people/ProfileViewData.h"
#include "ui/people/UserTierView.h"

REFLECT(MyProfileButton, Component) {
    FIELDS(textName);
    OPTIONAL(tierView);
    METHODS(OnClick);
}

static std::string MyId() {
    return GameServerAPI::Store()->GetLoginData()->userId;
}

void MyProfileButton::OnFirstFrame() {
    SignalHub::Bind<ProfileNameChanged>(this, [this](const ProfileNameChanged& player) {
        if (GameServerAPI::Store()->GetLoginData()->IsMe(player.address)) textName->SetText(player.name);
    });
    if (tierView) tierView->Setup(MyId());
    Follow<UserTiersData>(this, &MyProfileButton::FillData);
}

void MyProfileButton::FillData() {
    GameProfileStateCache::Instance()->GetProfileNameAsync(MyId(), {this, &MyProfileButton::OnNameLoaded});
}

void MyProfileButton::OnNameLoaded(const std::string& name) {
    textName->SetText(name);
}

void MyProfileButton::OnClick() {
    UIManager::Instance()->Show(ViewNames::Profile, {.initData = ProfileViewData{MyId()}});
}
