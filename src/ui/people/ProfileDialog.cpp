/*
 * Fills a player's card from the profile store. Setup keeps the IDs, asks for the profile if the
 * store lacks it and calls FillProfile at once; OnFirstFrame subscribes the same method to the
 * store's data, so it runs repeatedly and has to cope with a profile that is still unknown.
 */
#include "ui/people/ProfileDialog.h"

#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "models/GameProfilesData.h"
#include "store/GameProfileStateCache.h"
#include "store/GameServerAPI.h"
#include "ui/creatures/Vexo2dSkeletonGraphic.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/Follow.h"
#include "ui/framework/UIHelper.h"

REFLECT(ProfileDialog, BaseUIView) {
    FIELDS(textName, vexoAvatar, mainBanner, guildView, guildName, guildAvatar, nameless, looksRight);
}

/// The picture of that name, or else the usual one.
static auto Find(const LocalSpriteSheetCache& sprites, const std::string& name, const char* usual) {
    const auto found = name.empty() ? nullptr : sprites.GetSprite(name);
    return found ? found : sprites.GetSprite(usual);
}

void ProfileDialog::OnFirstFrame() {
    Follow<GameProfilesData>(this, &ProfileDialog::FillProfile);
}

void ProfileDialog::Setup(const std::string& user, const std::string& champion) {
    userId = user;
    championId = champion;
    if (looksRight) vexoAvatar->GetTransform()->SetLocalScale({-1, 1});
    if (!GameProfileStateCache::GetProfileSync(userId))
        GameProfileStateCache::Instance()->GetProfileAsync(userId);
    FillProfile();
}

void ProfileDialog::FillProfile() {
    // Data may arrive before Setup has named a player.
    if (userId.empty()) return;
    const auto known = GameProfileStateCache::GetProfileSync(userId);
    // An unknown player gets an empty profile, which leads to the nameless text, the usual
    // pictures and a hidden guild.
    const GameProfile profile = known ? *known : GameProfile();
    textName->SetText(profile.name.empty() ? nameless : profile.name);
    const std::string creature = profile.favouriteVexo ? std::to_string(*profile.favouriteVexo) : championId;
    // Store updates repeat this call, so the creature is only set again if it has changed.
    if (vexoAvatar->GetVexoId() != creature) vexoAvatar->SetData(creature, true);

    // A player can choose the guild's banner while the guild has none; then the player's own is
    // used.
    const bool isGuilds = profile.bannerType == BannerType::guild && !profile.guild.banner.empty();
    mainBanner->SetSprite(
        Find(*UIHelper::Assets().banners, isGuilds ? profile.guild.banner : profile.banner, "beast"));
    guildView->SetActive(!profile.guild.id.empty());
    guildName->SetText(profile.guild.name);
    guildAvatar->SetSprite(Find(*UIHelper::Assets().guildAvatars, profile.guild.avatar, "default"));
}
