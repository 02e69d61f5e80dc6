#include "social/profile/ProfileChoices.h"

#include "app/text/RichText.h"
#include "app/util/FormatUtil.h"
#include "config/ViewNames.h"
#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "localization/LocText.h"
#include "models/GameProfilesData.h"
#include "models/LoginData.h"
#include "social/profile/AchievementCollectionView.h"
#include "social/profile/ProfileCard.h"
#include "social/profile/SelectBannerView.h"
#include "store/GameServerAPI.h"
#include "store/actions/AccountActions.h"
#include "ui/creatures/MyVexosArgs.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/choices/CommonPromt.h"

REFLECT(ProfileChoices, Component) {
    FIELDS(pencils, buttonChangeVexo, buttonChangeAchievement);
    METHODS(OnClickChangeName, OnClickChangeBanner, OnClickChangeVexo, OnClickChangeAchievement);
}

void ProfileChoices::OnFirstFrame() {
    Follow<GameProfilesData>(this, &ProfileChoices::Fill);
}

void ProfileChoices::Setup(bool isAtHome) {
    buttonChangeVexo->SetActive(isAtHome);
    Fill();
}

ProfileCard& ProfileChoices::Card() const {
    return Inside<ProfileCard>(*this);
}

/// Without a profile nothing can be changed, for all choices are sent together.
bool ProfileChoices::IsMine() const {
    const auto store = GameServerAPI::Store();
    return store->GetLoginData()->IsMe(Card().GetUser()) && store->GetMyProfile();
}

void ProfileChoices::Fill() {
    pencils->SetActive(IsMine());
    if (IsMine())
        buttonChangeAchievement->SetActive(!GameServerAPI::Store()->GetMyProfile()->achievements.empty());
}

void ProfileChoices::OnClickChangeName() {
    static constexpr LocText::Text title{"locid.profile.name.title", "Change name"},
        message{"locid.profile.name.message", "Enter your new name"},
        placeholder{"locid.profile.name.placeholder", "Your name"},
        confirm{"locid.profile.confirm", "Confirm"};
    constexpr int longest = 32;
    const auto take = [this](const std::string& typed) {
        const std::string name(Letters::Trim(RichText::StripTags(typed))); // as others would see it
        if (!name.empty()) Send({.name = name});
    };
    UIManager::Instance()->Show(
        ViewNames::CommonPromt,
        {.initData = CommonPromt::ViewData{.closable = true,
                                           .characterLimit = longest,
                                           .title = title(),
                                           .message = message(),
                                           .button = confirm(),
                                           .defaultValue = GameServerAPI::Store()->GetMyProfile()->name,
                                           .placeholder = placeholder(),
                                           .onSubmit = {this, take}}});
}

void ProfileChoices::OnClickChangeBanner() {
    const auto take = [this](const std::string& banner) { Send({.banner = banner}); };
    UIManager::Instance()->Show(
        ViewNames::SelectBanner,
        {.initData = SelectBannerView::ViewData{.current = Card().GetBanner(), .onSelect = {this, take}}});
}

void ProfileChoices::OnClickChangeVexo() {
    const auto take = [this](const std::string& id) {
        if (const int vexo = FormatUtil::ParseInt(id)) Send({.favouriteVexo = vexo});
    };
    UIManager::Instance()->Show(ViewNames::MyVexos, {.initData = MyVexosArgs{.onSelect = {this, take}},
                                                     .queueType = LayerQueueType::FreezeAllOthers,
                                                     .background = bgData()});
}

void ProfileChoices::OnClickChangeAchievement() {
    const auto take = [this](const GameProfile::Achievement& badge) {
        Send({.selectedAchievement = badge.id});
    };
    UIManager::Instance()->Show(ViewNames::AchievementCollection,
                                {.initData = AchievementCollectionView::ViewData{.userId = Card().GetUser(),
                                                                                 .onSelect = {this, take}}});
}

void ProfileChoices::Send(const ProfileChange& wish) {
    if (!IsMine()) return;
    const ActionPtr update = StoreActions::UpdateMyGameProfile(wish);
    const auto reread = [user = Card().GetUser()] { return StoreActions::GetGameProfiles({user}); };
    const bool isSent = change.Send({update}, {this, [] { ToastHelper::Show(LocText::Success()); }},
                                    {.reread = reread, .onFailed = {this, [this] { Card().Fill(); }}});
    if (isSent) Card().Preview(update->Get<ProfileChoice>("choice"));
}
