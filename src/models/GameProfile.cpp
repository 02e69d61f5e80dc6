/*
 * Describes the profile records for reflection, and derives from their fields the banner type, the
 * localized achievement texts, the age check and the achievement to show first.
 */
#include "models/GameProfile.h"

#include "engine/core/Reflect.h"
#include "localization/LocText.h"
#include "models/StateModel.h"

#include <algorithm>

REFLECT(ProfileChoice) {
    FIELDS(name, favouriteVexo, banner, bannerType, usingReferral, selectedAchievement);
}
REFLECT(GameProfile::Guild) {
    FIELDS(id, name, ownerID, avatar, banner);
}
REFLECT(GameProfile::Achievement) {
    FIELDS(id, category, rank);
}
REFLECT(GameProfile::Sticker, StickerData) {
    FIELDS(isActive);
}
REFLECT(GameProfile, ProfileChoice) {
    FIELDS(clientID, guild, achievements, stickers, ownedReferral, primaryAddress, secondaryAddress,
           updatedAt);
    // The key in the data differs from the field's name, so renaming the field doesn't affect it.
    FIELD(referredAt).Key("lastChangedUsingReferral");
}

void ProfileChoice::SetBanner(const std::string& id) {
    bannerType = GetBannerType(id);
    // For "x.png" only the type becomes guild, so the player's own banner is still known
    // afterwards.
    if (bannerType != BannerType::guild) banner = id;
}

std::string GameProfile::Achievement::GetName() const {
    return LocText::Get("achievement." + id + ".name");
}

std::string GameProfile::Achievement::GetDesc() const {
    return LocText::Get("achievement." + id + ".desc");
}

bool GameProfile::IsOutdated(int timeout) const {
    return StateModel::IsOutdated(updatedAt, timeout);
}

const GameProfile::Achievement* GameProfile::GetFavoriteAchievement() const {
    if (achievements.empty()) return nullptr;
    const auto selected = std::ranges::find(achievements, selectedAchievement, &Achievement::id);
    // A selected id that isn't in the list also falls back to the first. The pointer refers into
    // `achievements`, so it is valid only while that list exists unchanged.
    return selected == achievements.end() ? &achievements.front() : &*selected;
}
