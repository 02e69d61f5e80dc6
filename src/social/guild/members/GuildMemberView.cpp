/*
 * Fills one row of a member list from a GuildMember. Setup stores the member's id in `address`
 * before anything else, and both sources of a name compare with it, so a row that has since been
 * given to another member ignores a name meant for the former one. The labels that a layout may
 * leave out are written through the CommonExtensions helpers, while name, role and online state
 * are set directly.
 */
#include "social/guild/members/GuildMemberView.h"

#include "app/Main.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/text/RichText.h"
#include "app/util/CommonExtensions.h"
#include "app/util/FormatUtil.h"
#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "localization/FormatTimeAgo.h"
#include "localization/LocText.h"
#include "models/social/GuildDelegatedVexosData.h"
#include "social/guild/GuildService.h"
#include "store/GameProfileStateCache.h"
#include "store/GameServerAPI.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"

#include <fmt/format.h>

REFLECT(GuildMemberView, DynamicScrollerCellView) {
    FIELDS(tmpName, tmpRole, tmpOnline);
    OPTIONAL(tmpRank, iconRank, tmpGP, tmpCP, tmpAssignedVexo);
    METHODS(OnClick);
}

using CommonExtensions::SetText;

void GuildMemberView::OnCreated() {
    SignalHub::Bind<ProfileNameChanged>(this, [this](const ProfileNameChanged& player) {
        if (player.address == address) tmpName->SetText(player.name);
    });
}

// Each row that is set up passes its guild to CheckWhoIsOnline. The text comes from what the
// member says right afterwards: online, or the time since the last visit by the server's clock.
static std::string FormatOnlineState(const GuildMember& member) {
    GuildService::CheckWhoIsOnline(member.guildID);
    if (member.IsOnline()) return RichText::Color(LocText::Get("locid.online"), "positive-dark");
    return FormatTimeAgo(Main::TrustedServerUnixTimeS() - member.lastTimeOnline.Seconds());
}

void GuildMemberView::Setup(const GuildMember& member, int rank) {
    address = member.clientID;
    UpdateName();
    tmpRole->SetText(GuildRole::GetName(member.role));
    tmpOnline->SetText(FormatOnlineState(member));

    // Ranks count from 1 and sprites from 0, so rank 1 takes sprite 0 and rank 0 asks for index
    // -1. Where no sprite comes back, the empty one is set, so that a reused row doesn't keep an
    // old medal.
    const auto medal = UIHelper::Assets().topSprites->GetByIndex(rank - 1);
    CommonExtensions::SetSprite(iconRank, medal ? medal : UIHelper::Assets().emptySprite);
    SetText(tmpRank, rank > 0 ? std::to_string(rank) : "");

    const GuildConfig& rules = RemoteConfigRoot::Current().guild;
    const std::string points = CommonExtensions::FormatShortNumber(member.gp);
    // Points are greyed out while the member has not yet been in the guild long enough to gain
    // any.
    SetText(tmpGP,
            member.CanGainGP(rules.gainGPAfterJoinDays) ? points : RichText::Color(points, "ink-muted"));
    SetText(tmpCP, member.cp);
    // Other guilds' Vexos aren't known.
    const bool isInMyGuild = member.guildID == GuildService::MyGuild().guildID;
    SetText(tmpAssignedVexo,
            isInMyGuild ? fmt::format("{}/{}", CountAssignedVexos(address), rules.maxAssign) : "–");
}

void GuildMemberView::UpdateName() {
    tmpName->SetText(FormatUtil::ShortenAddress(address));
    // The shortened address stays visible until a name arrives. `requested` is a copy, because
    // `address` may have changed by then. A name equal to the address is no real name, so the
    // shortened form is kept.
    const auto onName = [this, requested = address](const std::string& name) {
        if (requested == address && name != address) tmpName->SetText(name);
    };
    GameProfileStateCache::Instance()->GetProfileNameAsync(address, {this, onName});
}

int GuildMemberView::CountAssignedVexos(const std::string& clientID) {
    const auto all = GameServerAPI::Store()->GetGuildDelegatedVexos();
    const auto isAssigned = [&](const GuildDelegatedVexo& one) {
        return Letters::EqualIgnoringCase(one.assignedTo, clientID);
    };
    return static_cast<int>(std::ranges::count_if(all->items, isAssigned));
}
