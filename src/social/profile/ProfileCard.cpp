/*
 * Draws one player's card from the cached profile, or from an empty profile while none is cached.
 * Setup stores whom to show; Fill, which also runs on changes of GameProfilesData, and Preview
 * both end in Show, the one place that sets name, creature, banner, badge and guild. The tier is
 * set up separately and isn't part of a preview.
 */
#include "social/profile/ProfileCard.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/GameProfilesData.h"
#include "store/GameProfileStateCache.h"
#include "ui/creatures/Vexo2dSkeletonGraphic.h"
#include "ui/framework/Follow.h"
#include "ui/people/AchievementView.h"
#include "ui/people/BannerView.h"
#include "ui/people/BaseGuildView.h"
#include "ui/people/UserTierView.h"

REFLECT(ProfileCard, Component) {
    FIELDS(textName, vexoAvatar, mainBannerView, nameless, looksRight);
    OPTIONAL(tierView, guildView, mainAchievementView, noVexo);
}

void ProfileCard::OnFirstFrame() {
    Follow<GameProfilesData>(this, &ProfileCard::Fill);
}

void ProfileCard::Setup(const std::string& user, const std::string& champion) {
    userId = user;
    championId = champion;
    if (looksRight) vexoAvatar->GetTransform()->SetLocalScale({-1, 1});
    if (tierView) tierView->Setup(userId);
    Fill();
}

const std::string& ProfileCard::GetBanner() const {
    return mainBannerView->GetId();
}

void ProfileCard::Preview(const ProfileChoice& choice) {
    const auto known = GameProfileStateCache::GetProfileSync(userId);
    GameProfile profile = known ? *known : GameProfile();
    // Replaces just the ProfileChoice part of a local copy and keeps the rest of the profile. The
    // cache isn't touched, so the next Fill undoes the preview.
    static_cast<ProfileChoice&>(profile) = choice;
    Show(profile);
}

void ProfileCard::Fill() {
    const auto known = GameProfileStateCache::GetProfileSync(userId);
    Show(known ? *known : GameProfile());
}

void ProfileCard::Show(const GameProfile& profile) {
    textName->SetText(profile.name.empty() ? LocText::Get(nameless, nameless) : profile.name);
    // The player's favourite takes precedence over the champion given to Setup. If both are
    // missing, the id is empty and `noVexo` is shown.
    ShowVexo(profile.favouriteVexo ? std::to_string(*profile.favouriteVexo) : championId);

    const bool isGuilds = profile.bannerType == BannerType::guild && !profile.guild.banner.empty();
    // A player who chose the guild's banner, but whose guild has none, gets their own banner, and
    // "beast" if that is empty too.
    const std::string& banner = isGuilds ? profile.guild.banner : profile.banner;
    mainBannerView->Setup(banner.empty() ? "beast" : banner);

    if (mainAchievementView) mainAchievementView->Setup(profile.GetFavoriteAchievement());
    CommonExtensions::SetActive(guildView, !profile.guild.id.empty());
    if (guildView && !profile.guild.id.empty()) guildView->SetupBase(profile.guild);
}

void ProfileCard::ShowVexo(const std::string& id) {
    CommonExtensions::SetActive(noVexo, id.empty());
    vexoAvatar->GetObject()->SetActive(!id.empty());
    // Fill can run often without a new creature, so one that is already shown isn't set again.
    if (vexoAvatar->GetVexoId() != id) vexoAvatar->SetData(id, true);
}
