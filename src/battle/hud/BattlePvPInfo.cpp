#include "battle/hud/BattlePvPInfo.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/text/RichText.h"
#include "battle/hud/CardHandInfoListener.h"
#include "battle/hud/IngameArtifactIcon.h"
#include "config/ViewNames.h"
#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "models/GameProfile.h"
#include "models/modes/LeaderboardDataV2.h"
#include "store/GameProfileStateCache.h"
#include "store/GameServerAPI.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/people/ProfileViewData.h"

REFLECT(BattlePvPInfo, Component) {
    FIELDS(achievementIcon, nameText, statusText, handInfo, artifactIcon);
    METHODS(OnTap);
}

void BattlePvPInfo::OnCreated() {
    SignalHub::Bind<ProfileNameChanged>(this, &BattlePvPInfo::OnNameChanged);
}

void BattlePvPInfo::OnNameChanged(const ProfileNameChanged& change) {
    if (change.address == address) nameText->SetText(RichText::StripTags(change.name));
}

void BattlePvPInfo::SetAddress(int team, bool hidesHand, const std::string& player) {
    address = player;
    handInfo->Setup(hidesHand ? -1 : team);
    nameText->SetText(player);
    statusText->SetText("");
    ShowTier();
    // A late answer may be for somebody who isn't shown here any more.
    GameProfileStateCache::Instance()->GetProfileAsync(
        player, {this, [this, player](const std::shared_ptr<const GameProfile>& profile) {
                     if (address != player || !profile) return;
                     nameText->SetText(RichText::StripTags(profile->name));
                     statusText->SetText(RichText::StripTags(profile->guild.name));
                 }});
}

void BattlePvPInfo::ShowTier() const {
    const auto tiers = GameServerAPI::Store()->GetUserTiers();
    const auto* tier = tiers ? tiers->Get(address) : nullptr;
    const LocalSpriteSheetCache& badges = *UIHelper::Assets().tierSprites;
    achievementIcon->SetSprite(tier ? badges.GetSprite(tier->tier) : badges.GetByIndex(0));
}

void BattlePvPInfo::SetArtifact(const std::string& sprite, bool isAvailable) {
    artifactIcon->SetArtifact(sprite, isAvailable);
}

void BattlePvPInfo::OnTap() {
    if (!address.starts_with("0x")) return;
    UIManager::Instance()->Show(ViewNames::Profile,
                                {.initData = ProfileViewData{.userId = address, .isIngame = true}});
}
