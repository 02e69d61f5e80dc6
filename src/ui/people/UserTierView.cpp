/*
 * Shows a player's tier badge and name from the store. Setup keeps the address, requests the tier
 * if autoFetch is on and calls Fill at once; Fill also follows the tier data, so a later answer
 * replaces what was shown first.
 */
#include "ui/people/UserTierView.h"

#include "app/util/CommonExtensions.h"
#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/modes/LeaderboardDataV2.h"
#include "store/GameServerAPI.h"
#include "store/actions/ModeActions.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/Follow.h"
#include "ui/framework/TooltipSource.h"
#include "ui/framework/UIHelper.h"

REFLECT(UserTierView, Component) {
    FIELDS(autoFetch);
    OPTIONAL(iconTier, textName);
}

void UserTierView::OnCreated() {
    Follow<UserTiersData>(this, &UserTierView::Fill);
}

void UserTierView::Setup(const std::string& player) {
    address = player;
    if (autoFetch) Fetch({address});
    Fill();
}

std::string UserTierView::GetName(std::string_view tier) {
    // For "gold-2" the metal is "gold"; only that part is translated, and "-2" is appended before
    // all becomes upper case. Without a dash, find returns npos and the whole tier is the metal.
    const std::string_view metal = tier.substr(0, tier.find('-'));
    const std::string name = LocText::Get("locid.tier." + std::string(metal), metal);
    return Letters::Upper(name + std::string(tier.substr(metal.size())));
}

void UserTierView::Fetch(std::vector<std::string> players) {
    const auto tiers = GameServerAPI::Store()->GetUserTiers();
    // Players whose tier is known and current are dropped; if none remain, no request is sent.
    std::erase_if(players, [&](const std::string& player) {
        const UserTier* known = tiers->Get(player);
        return known && !known->IsOutdated();
    });
    if (!players.empty()) GameServerAPI::Dispatch(StoreActions::GetUserTiers(players));
}

void UserTierView::Fill() {
    if (address.empty()) return;
    const auto tiers = GameServerAPI::Store()->GetUserTiers();
    const UserTier* known = tiers->Get(address);
    // An unknown player is shown with the tier that a new UserTier has.
    const std::string tier = known ? known->tier : UserTier().tier;
    const auto badge = UIHelper::Assets().tierSprites->GetSprite(tier);
    CommonExtensions::SetSprite(iconTier, badge);
    CommonExtensions::SetActive(iconTier, badge != nullptr);
    const std::string name = GetName(tier);
    CommonExtensions::SetText(textName, name);
    CommonExtensions::GetOrAddComponent<TooltipSource>(this)->data = name;
}
