/*
 * Puts a profile together from its parts: card, edit buttons, friendship, guild and badges. Setup
 * works out whose profile it is, hands the user to each part that loads or follows data itself,
 * starts the loader and fills the rest from the cache. FillProfile runs again when
 * GameProfilesData changes and supplies the parts that have to be given the profile. The copy
 * buttons look the profile up at the moment of the click.
 */
#include "social/profile/ProfileDialog.h"

#include "app/util/CommonUtil.h"
#include "app/util/FormatUtil.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/GameProfilesData.h"
#include "models/LoginData.h"
#include "social/profile/AchievementCollectionView.h"
#include "social/profile/ProfileBadges.h"
#include "social/profile/ProfileCard.h"
#include "social/profile/ProfileChoices.h"
#include "social/profile/ProfileFriendship.h"
#include "social/profile/ProfileGuild.h"
#include "social/profile/ProfileLoader.h"
#include "store/GameProfileStateCache.h"
#include "store/GameServerAPI.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/StoreViewData.h"

REFLECT(ProfileDialog, BaseUIView) {
    FIELDS(loader, card, choices, guild, badges, vantuAddress, keldriftAddress, textCreatorCode, others,
           friendship, creatorCode);
    METHODS(OnClickCollection, OnClickSendGem, OnClickRefresh, OnClickVantuCopy, OnClickKeldriftCopy,
            OnClickCopyCreatorCode);
}

void ProfileDialog::OnFirstFrame() {
    Follow<GameProfilesData>(this, &ProfileDialog::FillProfile);
}

void ProfileDialog::Setup(const ProfileViewData& data) {
    const std::string& me = GameServerAPI::Store()->GetLoginData()->userId;
    // With the own id "aBc", a request for "ABC" is the player's own profile and uses the stored
    // spelling "aBc". Another player's "XyZ" becomes "xyz", so the same player always has one
    // spelling for lookups.
    isMine = Letters::EqualIgnoringCase(data.userId, me);
    // The id may come from a link, in any case.
    viewData = {.userId = isMine ? me : Letters::Lower(data.userId), .isIngame = data.isIngame};
    others->SetActive(!isMine);
    creatorCode->SetActive(isMine);
    // The card has to come before `choices`, which asks the card for its user to decide whether
    // editing is allowed.
    card->Setup(viewData.userId);
    const bool isAtHome = !viewData.isIngame; // during a battle, the profile isn't requested
    choices->Setup(isAtHome);
    // This also runs for the player's own profile, where `others` is hidden and ProfileFriendship
    // itself offers no way to add oneself.
    friendship->Setup(viewData.userId);
    loader->Load(viewData.userId, isAtHome);
    // A profile that is already cached appears at once, without waiting for the loader.
    FillProfile();
}

/// Sets a label's text and hides its row if the text is empty.
static void ShowRow(Label& label, const std::string& text) {
    label.SetText(text);
    // It is the label's parent that is switched, so each of these labels needs a parent of its own
    // that holds nothing but its row.
    label.GetObject()->GetParent()->SetActive(!text.empty());
}

void ProfileDialog::FillProfile() {
    const auto known = GameProfileStateCache::GetProfileSync(viewData.userId);
    if (!known) return; // ProfileLoader covers the content
    // The labels get a shortened address, which is why the copy buttons take the full one from the
    // profile and not from the label.
    ShowRow(*vantuAddress, FormatUtil::ShortenAddress(known->secondaryAddress));
    ShowRow(*keldriftAddress, FormatUtil::ShortenAddress(known->primaryAddress));
    // Players see their own code in `creatorCode`.
    ShowRow(*textCreatorCode, isMine ? "" : known->ownedReferral);
    guild->Fill(viewData.userId, *known);
    badges->Fill(known->achievements);
}

void ProfileDialog::OnClickCollection() {
    // Without `onSelect` the collection is for viewing, and clicks on its badges do nothing.
    UIManager::Instance()->Show(ViewNames::AchievementCollection,
                                {.initData = AchievementCollectionView::ViewData{.userId = viewData.userId}});
}

void ProfileDialog::OnClickSendGem() {
    static constexpr LocText::Text title{"buy_gem_for_other", "A gift of gems"};
    // The user of this profile is passed along so that the store view knows whom the gift is for.
    const StoreViewData data{.title = title(), .userId = viewData.userId};
    UIManager::Instance()->Show(ViewNames::Store, {.initData = data});
}

void ProfileDialog::OnClickRefresh() {
    loader->Reload();
}

static void Copy(const std::string& text, const LocText::Text& message) {
    CommonUtil::CopyToClipboard(text);
    ToastHelper::Show(message());
}

void ProfileDialog::OnClickVantuCopy() {
    static constexpr LocText::Text copied{"locid.profile.vantu.copied", "Vantu address copied!"};
    // While the profile isn't cached, the click does nothing: no message claims that something was
    // copied.
    if (const auto known = GameProfileStateCache::GetProfileSync(viewData.userId))
        Copy(known->secondaryAddress, copied);
}

void ProfileDialog::OnClickKeldriftCopy() {
    static constexpr LocText::Text copied{"locid.profile.keldrift.copied", "Keldrift address copied!"};
    if (const auto known = GameProfileStateCache::GetProfileSync(viewData.userId))
        Copy(known->primaryAddress, copied);
}

void ProfileDialog::OnClickCopyCreatorCode() {
    static constexpr LocText::Text copied{"locid.profile.code.copied", "Code copied!"};
    // Reads the code of the player shown, so it works for the own profile too, where
    // `textCreatorCode` is left empty.
    if (const auto known = GameProfileStateCache::GetProfileSync(viewData.userId))
        Copy(known->ownedReferral, copied);
}
