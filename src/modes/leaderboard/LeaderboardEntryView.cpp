/*
 * Fills one leaderboard cell from a UserTier and completes it once the player's profile has
 * loaded. Until then the address stands in for the name. `address` says whom the cell currently
 * shows: name changes, late profile answers and the tap on the profile all go by it, because Setup
 * can be called again for another player.
 */
#include "modes/leaderboard/LeaderboardEntryView.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/util/CommonExtensions.h"
#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "models/GameProfile.h"
#include "models/modes/LeaderboardDataV2.h"
#include "social/friends/PlayerView.h"
#include "social/profile/ProfileCard.h"
#include "store/GameProfileStateCache.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"
#include "ui/people/UserTierView.h"

REFLECT(LeaderboardEntryView, DynamicScrollerCellView) {
    FIELDS(textName, textGuild, textScore, iconRank, tierView);
    OPTIONAL(textRank, card);
    METHODS(OnViewProfile);
}

void LeaderboardEntryView::OnCreated() {
    SignalHub::Bind<ProfileNameChanged>(this, [this](const ProfileNameChanged& player) {
        // The same address may be written with different letter case, so an exact comparison could
        // miss the player.
        if (Letters::EqualIgnoringCase(player.address, address)) textName->SetText(player.name);
    });
}

void LeaderboardEntryView::Setup(const UserTier& entry) {
    address = entry.clientID;
    // Ranks start at 1 and sprites at 0, so rank 1 takes sprite 0. A rank without a sprite shows
    // its number instead.
    const auto badge = UIHelper::Assets().topSprites->GetByIndex(entry.rank - 1);
    CommonExtensions::SetActive(iconRank, badge != nullptr);
    CommonExtensions::SetActive(textRank, !badge);
    if (badge) iconRank->SetSprite(badge);
    // 99999 is still written out, while 100000 becomes "99999+".
    CommonExtensions::SetText(textRank, entry.rank > 99999 ? "99999+" : std::to_string(entry.rank));
    CommonExtensions::SetText(textScore, entry.score);
    tierView->Setup(address);
    // The empty guild hides the label, so a reused cell doesn't keep the previous player's guild
    // while loading.
    const std::string unknownGuild;
    ShowName(address, unknownGuild);
    // `requested` is a copy of the address at the time of the request. If the cell has moved on to
    // another player, the late answer is dropped.
    const auto onLoaded = [this, requested = address](const GameProfileStateCache::Profile& profile) {
        if (profile && requested == address)
            ShowName(GameProfileStateCache::GetProfileNameSync(address), profile->guild.name);
    };
    GameProfileStateCache::Instance()->GetProfileAsync(address, {this, onLoaded});
    if (card) card->Setup(address);
}

void LeaderboardEntryView::ShowName(const std::string& name, const std::string& guild) {
    textName->SetText(name);
    textGuild->SetText(guild);
    textGuild->GetObject()->SetActive(!guild.empty());
}

void LeaderboardEntryView::OnViewProfile() {
    PlayerView::OpenProfile(address);
}
