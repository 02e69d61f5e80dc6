/*
 * Looks up shared pictures in sprite sheets and tag maps, which are reflected fields. Most getters
 * turn their argument into a key for one set, while GetRewardSprite tries several.
 * GetMiniRewardSprite first asks the remote configuration which icon number belongs to the points.
 */
#include "ui/framework/DefaultAssets.h"

#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/core/Reflect.h"
#include "engine/graphics/Sprite.h"
#include "models/StickerData.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/creatures/SkeletonSpawner.h"

#include <fmt/format.h>

REFLECT(DefaultAssets, Component) {
    FIELDS(emptySprite, squareSprite, hpGreenSprite, hpRedSprite, favoriteOnSprite, favoriteOffSprite,
           cardBackSmallSprite, cardBackNormalSprite, iconFilterSprite);
    FIELDS(vexoSpawner, localSpriteSheet, guildAvatars, rankSprites, tierSprites, homeTierSprites, topSprites,
           guildVexoStatuses, playerAchievements, artifacts, miniTourIcons, classIcons, banners, modeIcons,
           gearIcons, buffIcons, shopIcons, statIcons, storeIcons, currencyIcons, chestIcons, generalIcons,
           chimeraAvatarSprites, tipConfig, tipAssets, pveWorldAssets);
}

DefaultAssets::SpritePtr DefaultAssets::GetRewardSprite(std::string_view name) const {
    // The first hit wins, so a name in both artifacts and shopIcons gives the artifact. The second
    // loop is separate because its sets have another type and lookup.
    for (const auto& set : {playerAchievements, artifacts, gearIcons}) {
        if (auto found = set->GetSprite(name)) return found;
    }
    for (const auto& set : {shopIcons, storeIcons, currencyIcons, chestIcons, generalIcons}) {
        if (auto found = set->Find(name)) return found;
    }
    // Unlike GetChimeraAvatarSprite, this has no substitute picture, so callers must expect null.
    return nullptr;
}

DefaultAssets::SpritePtr DefaultAssets::GetChimeraAvatarSprite(std::string_view key) const {
    const auto found = chimeraAvatarSprites->Find(key);
    return found ? found : emptySprite;
}

DefaultAssets::SpritePtr DefaultAssets::GetClass(CharacterClass one) const {
    return classIcons->GetSprite(NameOf(one));
}

DefaultAssets::SpritePtr DefaultAssets::GetSticker(const StickerData& sticker) const {
    return localSpriteSheet->GetSprite("sticker", sticker.GetUuid());
}

static int FindRewardIcon(const std::string& kind, int points) {
    constexpr int usualIcon = 0;
    const auto* icons = RemoteConfigRoot::Current().miniTour.rewardIcons.Find(kind);
    if (points == 0 || !icons) return usualIcon;
    // Limits are inclusive and must ascend, as the first that fits wins. With limits 100 for icon
    // 1 and 500 for icon 2, 100 points give 1, 101 give 2, and 501 give the usual 0.
    for (const auto& [maxPoints, icon] : *icons) {
        if (points <= maxPoints) return icon;
    }
    return usualIcon;
}

DefaultAssets::SpritePtr DefaultAssets::GetMiniRewardSprite(const std::string& kind, int points) const {
    return chestIcons->Find(fmt::format("mini-piggy_{}", FindRewardIcon(kind, points)));
}
