/*
 * Fills a player's panel in two steps: SetAddress() shows the plain id or a tower's name at once,
 * and the profile replaces it with the player's name and guild when it arrives. `address` holds
 * the steps together, as profile responses, name changes and taps are all checked against it.
 */
#include "battle/hud/BattlePvPInfo.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/text/RichText.h"
#include "battle/hud/CardHandInfoListener.h"
#include "battle/hud/IngameArtifactIcon.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/GameProfile.h"
#include "store/GameProfileStateCache.h"
#include "ui/framework/UIManager.h"
#include "ui/people/ProfileViewData.h"
#include "ui/people/UserTierView.h"

REFLECT(BattlePvPInfo, Component) {
    FIELDS(tierView, nameText, statusText, handInfo, artifactIcon);
    METHODS(OnTap);
}

void BattlePvPInfo::OnCreated() {
    SignalHub::Bind<ProfileNameChanged>(this, &BattlePvPInfo::OnNameChanged);
}

void BattlePvPInfo::OnNameChanged(const ProfileNameChanged& change) {
    // Letter case doesn't matter, so a change for "0xAB" reaches a panel that holds "0xab".
    if (Letters::EqualIgnoringCase(change.address, address))
        nameText->SetText(RichText::StripTags(change.name));
}

static bool IsPlayer(const std::string& address) {
    return address.starts_with("0x");
}

void BattlePvPInfo::SetAddress(int team, bool hidesHand, const std::string& player,
                               const std::string& teamName) {
    // Set before the profile is requested, because the callback drops a response whose player
    // isn't the current `address`.
    address = player;
    constexpr int noTeam = -1;
    handInfo->Setup(hidesHand ? noTeam : team);
    // Replays of unknown players have made-up names for the players and their teams, such as "#Player 2".
    // They aren't towers.
    const bool isTower = !IsPlayer(player) && !player.starts_with('#') && !teamName.empty();
    // The team name is both the text key and the fallback, so a tower without a text shows the key
    // itself.
    nameText->SetText(isTower ? LocText::Get(teamName, teamName) : player);
    // A tower's name may take two lines, because there's no guild name below it.
    nameText->Set<&TextStyle::wrap>(isTower);
    constexpr float twoLines = 64;
    constexpr int vertical = 1;
    if (isTower) nameText->GetRectTransform()->SetSize(vertical, twoLines);
    // Clears the guild of the player shown before, which would otherwise stay if no profile
    // arrives.
    statusText->SetText("");
    tierView->Setup(player);
    const auto showProfile = [this, player](const std::shared_ptr<const GameProfile>& profile) {
        // The response may arrive after the panel has changed to another player.
        if (address != player || !profile) return;
        nameText->SetText(GameProfileStateCache::GetProfileNameSync(player));
        statusText->SetText(RichText::StripTags(profile->guild.name));
    };
    GameProfileStateCache::Instance()->GetProfileAsync(player, {this, showProfile});
}

void BattlePvPInfo::SetArtifact(const std::string& sprite, bool isAvailable) {
    artifactIcon->SetArtifact(sprite, isAvailable);
}

void BattlePvPInfo::OnTap() {
    // Towers and the made-up names in replays don't start with "0x", so tapping them opens no
    // profile.
    if (!IsPlayer(address)) return;
    UIManager::Instance()->Show(ViewNames::Profile,
                                {.initData = ProfileViewData{.userId = address, .isIngame = true}});
}
