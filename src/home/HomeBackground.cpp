/*
 * Shows the tier badge and an optional downloaded background. The first frame subscribes ShowTier
 * to the tier data, then applies the remote configuration. ShowTier finds the player's own entry,
 * and FillData turns its tier into a sprite, while the picture loads in a coroutine that doesn't
 * hold up the badge.
 */
#include "home/HomeBackground.h"

#include "app/util/CommonExtensions.h"
#include "content/RemoteFileLoader.h"
#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/core/Reflect.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/AspectFitter.h"
#include "engine/ui/Image.h"
#include "models/LoginData.h"
#include "models/modes/LeaderboardDataV2.h"
#include "store/GameServerAPI.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/Follow.h"
#include "ui/framework/UIHelper.h"

REFLECT(HomeBackground, Component) {
    FIELDS(bgImage, bgFitter, iconTier);
}

void HomeBackground::OnFirstFrame() {
    Follow<UserTiersData>(this, &HomeBackground::ShowTier);
    const HomeConfig& config = RemoteConfigRoot::Current().home;
    CommonExtensions::SetActive(iconTier, config.showTier);
    if (!config.urlBg.empty()) LoadBackground(config.urlBg);
}

void HomeBackground::ShowTier() {
    const auto store = GameServerAPI::Store();
    const auto tiers = store->GetUserTiers();
    // Until the store has an entry for the player, the badge keeps its sprite.
    if (const UserTier* mine = tiers->Get(store->GetLoginData()->userId)) FillData(*mine);
}

void HomeBackground::FillData(const UserTier& entry) {
    for (const SpriteTag& badge : UIHelper::Assets().homeTierSprites->sprites) {
        // The sprite "ranks/silver" matches the tier "silver-2".
        const std::string& path = badge.sprite->name;
        // For "ranks/silver", the text after the last slash is "silver", which occurs in
        // "silver-2". Without a slash, npos + 1 wraps to 0 and the whole name is compared. The
        // first match wins.
        if (entry.tier.find(path.substr(path.rfind('/') + 1)) == std::string::npos) continue;
        return CommonExtensions::SetSprite(iconTier, badge.sprite);
    }
}

Task<> HomeBackground::LoadBackground(std::string address) {
    const auto loading = RemoteFileLoader::LoadSprite(std::move(address));
    const auto picture = co_await loading;
    // After a failed download, bgImage stays as it is and the default landscape remains.
    if (!picture.content) co_return;
    bgImage->SetSprite(picture.content);
    bgImage->GetObject()->SetActive(true);
    const Vec2 size = picture.content->texture->GetSize();
    // A picture of 2000 by 1000 pixels gives a ratio of 2.
    bgFitter->SetRatio(size.x / size.y);
}
