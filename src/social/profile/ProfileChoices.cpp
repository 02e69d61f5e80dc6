/*
 * Handles the edit buttons of a profile card: each opens a view or prompt whose callback calls
 * Send with the one field that changes. Send submits the change, previews the result on the card
 * and lets the card return to the stored profile if the server refuses. Everything depends on
 * which user the card currently has, so the card has to be set up before this component.
 */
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

ProfileCard& ProfileChoices::GetCard() const {
    return Inside<ProfileCard>(*this);
}

/// False until the profile has loaded, since each change sends all choices of the profile.
bool ProfileChoices::IsOwnProfile() const {
    const auto store = GameServerAPI::Store();
    // An empty or foreign user on the card fails the first test. The second one turns the profile
    // pointer into a bool, so true also promises that GetMyProfile isn't null.
    return store->GetLoginData()->IsMe(GetCard().GetUser()) && store->GetMyProfile();
}

void ProfileChoices::Fill() {
    pencils->SetActive(IsOwnProfile());
    // The check guards the dereference of the profile. Without any achievement there is nothing to
    // choose from, so that button is hidden.
    if (IsOwnProfile())
        buttonChangeAchievement->SetActive(!GameServerAPI::Store()->GetMyProfile()->achievements.empty());
}

void ProfileChoices::OnClickChangeName() {
    static constexpr LocText::Text title{"locid.profile.name.title", "Change name"},
        message{"locid.profile.name.message", "Enter your new name"},
        placeholder{"locid.profile.name.placeholder", "Your name"},
        confirm{"locid.profile.confirm", "Confirm"};
    constexpr int maxLength = 32;
    const auto onName = [this](const std::string& typed) {
        // Tags go first and spaces second: "<b> Ann </b>" becomes " Ann " and then "Ann". Trimming
        // first would miss the spaces inside the tags. Input made of nothing but tags or spaces
        // ends up empty and isn't sent.
        const std::string name(Letters::Trim(RichText::StripTags(typed))); // markup is never shown to others
        if (!name.empty()) Send({.name = name});
    };
    const CommonPromt::ViewData question{.closable = true,
                                         .characterLimit = maxLength,
                                         .title = title(),
                                         .message = message(),
                                         .button = confirm(),
                                         .defaultValue = GameServerAPI::Store()->GetMyProfile()->name,
                                         .placeholder = placeholder(),
                                         .onSubmit = {this, onName}};
    UIManager::Instance()->Show(ViewNames::CommonPromt, {.initData = question});
}

void ProfileChoices::OnClickChangeBanner() {
    const auto onBanner = [this](const std::string& banner) { Send({.banner = banner}); };
    // The current banner comes from the card and not from the store, so it follows what is
    // displayed, such as the guild's banner or a preview.
    const SelectBannerView::ViewData data{.current = GetCard().GetBanner(), .onSelect = {this, onBanner}};
    UIManager::Instance()->Show(ViewNames::SelectBanner, {.initData = data});
}

void ProfileChoices::OnClickChangeVexo() {
    const auto onVexo = [this](const std::string& text) {
        // The creature list reports its choice as text, while the profile stores a number. A
        // result of 0 counts as no choice.
        const int id = FormatUtil::ParseInt(text);
        if (id != 0) Send({.favouriteVexo = id});
    };
    UIManager::Instance()->Show(ViewNames::MyVexos, {.initData = MyVexosArgs{.onSelect = {this, onVexo}},
                                                     .queueType = LayerQueueType::FreezeAllOthers,
                                                     .background = bgData()});
}

void ProfileChoices::OnClickChangeAchievement() {
    const auto onBadge = [this](const GameProfile::Achievement& badge) {
        Send({.selectedAchievement = badge.id});
    };
    // Passing `onSelect` is what turns the collection from a plain list into a chooser. Of the
    // chosen badge, just the id is sent.
    const AchievementCollectionView::ViewData data{.userId = GetCard().GetUser(),
                                                   .onSelect = {this, onBadge}};
    UIManager::Instance()->Show(ViewNames::AchievementCollection, {.initData = data});
}

void ProfileChoices::Send(const ProfileChange& wish) {
    // Checked again because time passes between the click and the answer of the popup, and the
    // card may have been set to another player meanwhile.
    if (!IsOwnProfile()) return;
    const ActionPtr update = StoreActions::UpdateMyGameProfile(wish);
    // The user is captured by value now, so the right profile is read again even if the card shows
    // someone else by then.
    const auto reread = [user = GetCard().GetUser()] { return StoreActions::GetGameProfiles({user}); };
    const auto reportSuccess = [] { ToastHelper::Show(LocText::Success()); };
    // The preview never reached the store, so filling the card from there brings back the old
    // state.
    const auto restoreCard = [this] { GetCard().Fill(); };
    const bool isSent =
        change.Send({update}, {this, reportSuccess}, {.reread = reread, .onFailed = {this, restoreCard}});
    // A change that wasn't sent must not be previewed, since no failure would come back to remove
    // it from the card.
    if (!isSent) return;
    // `wish` contains only what changes. The action has combined it with the player's other choices.
    GetCard().Preview(update->Get<ProfileChoice>("choice"));
}
