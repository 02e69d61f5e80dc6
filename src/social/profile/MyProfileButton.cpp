/*
 * Shows the logged-in player's name, tier and portrait on a button that opens their profile. The
 * name has two sources: an asynchronous lookup, repeated when UserTiersData changes, and the
 * ProfileNameChanged signal, which replaces the text directly. The portrait is worked out
 * separately from the cached profile and the default team.
 */
#include "social/profile/MyProfileButton.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/util/CommonExtensions.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "models/GameProfilesData.h"
#include "models/LoginData.h"
#include "models/modes/LeaderboardDataV2.h"
#include "store/GameProfileStateCache.h"
#include "store/GameServerAPI.h"
#include "ui/creatures/DefaultTeam.h"
#include "ui/creatures/Vexo2dSkeletonGraphic.h"
#include "ui/framework/Follow.h"
#include "ui/framework/UIManager.h"
#include "ui/people/ProfileViewData.h"
#include "ui/people/UserTierView.h"

REFLECT(MyProfileButton, Component) {
    FIELDS(textName);
    OPTIONAL(tierView, portrait, noPortrait);
    METHODS(OnClick);
}

static std::string MyId() {
    return GameServerAPI::Store()->GetLoginData()->userId;
}

void MyProfileButton::OnFirstFrame() {
    SignalHub::Bind<ProfileNameChanged>(this, [this](const ProfileNameChanged& player) {
        // The signal names the player it is about, so changes of other players' names have to be
        // filtered out.
        if (GameServerAPI::Store()->GetLoginData()->IsMe(player.address)) textName->SetText(player.name);
    });
    if (tierView) tierView->Setup(MyId());
    Follow<UserTiersData>(this, &MyProfileButton::FillData);
    // The portrait depends on the profile and on the team, and a change of either can alter it.
    if (portrait) DefaultTeam::Follow<GameProfilesData>(this, &MyProfileButton::UpdatePortrait);
}

void MyProfileButton::FillData() {
    GameProfileStateCache::Instance()->GetProfileNameAsync(MyId(), {this, &MyProfileButton::OnNameLoaded});
}

void MyProfileButton::OnNameLoaded(const std::string& name) {
    textName->SetText(name);
}

void MyProfileButton::UpdatePortrait() {
    const auto profile = GameProfileStateCache::GetProfileSync(MyId());
    const auto team = DefaultTeam::Get();
    std::string vexoId;
    // A favourite of 42 gives "42". Without one, the first fighter of the team is used; with no
    // team or an empty one, the id stays empty and `noPortrait` appears.
    if (profile && profile->favouriteVexo) {
        vexoId = std::to_string(*profile->favouriteVexo);
    } else if (team && !team->fighters.empty()) {
        vexoId = team->fighters[0].fighterId;
    }
    CommonExtensions::SetActive(noPortrait, vexoId.empty());
    constexpr bool isPlaying = false;
    // This also runs for changes that don't affect the creature, so a portrait that already has
    // the right id is left alone.
    if (portrait->GetVexoId() != vexoId) portrait->SetData(vexoId, isPlaying);
}

void MyProfileButton::OnClick() {
    UIManager::Instance()->Show(ViewNames::Profile, {.initData = ProfileViewData{MyId()}});
}
