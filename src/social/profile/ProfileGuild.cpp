/*
 * Shows a player's guild in two stages. The profile passed to Fill gives a first picture at once,
 * then the guild's member list decides whether the player belongs to it and supplies role and
 * contribution. Fill stores the ids of the shown user and guild, and later answers are checked
 * against them, since they can arrive after another player has been filled in.
 */
#include "social/profile/ProfileGuild.h"

#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/GameProfile.h"
#include "social/guild/GuildService.h"
#include "store/GameServerAPI.h"
#include "ui/people/BaseGuildView.h"

REFLECT(ProfileGuild, Component) {
    FIELDS(guildView, textRole, textCP, noGuild);
}

void ProfileGuild::Fill(const std::string& user, const GameProfile& profile) {
    userId = user;
    // The guild in the store takes precedence over the one in the profile. If both are empty,
    // there is nothing to request.
    guildId = GameServerAPI::Store()->GetAllUserGuild()->Get(user).guildID;
    if (guildId.empty()) guildId = profile.guild.id;
    textRole->SetText("");
    textCP->SetText("");
    // Shows the guild from the profile until ShowMember knows better.
    SetHasGuild(!profile.guild.id.empty());
    if (!profile.guild.id.empty()) guildView->SetupBase(profile.guild);
    if (guildId.empty()) return;
    // Called with the known members and, if they're outdated, again with the server's.
    const auto onMembers = [this, user, guild = guildId](const GuildService::Members& members) {
        // The captured ids date from the request. After Fill has moved on from player A to player
        // B, an answer for A fails this test.
        if (user == userId && guild == guildId) ShowMember(*members);
    };
    GuildService::GetMembers(guildId, {this, onMembers}, FetchMode::Twice);
}

void ProfileGuild::SetHasGuild(bool hasGuild) {
    guildView->GetObject()->SetActive(hasGuild);
    noGuild->SetActive(!hasGuild);
}

void ProfileGuild::ShowMember(const GuildMembersData& members) {
    if (!members.updatedAt.IsSet()) return; // until the members have loaded, keep what the profile says
    const GuildMember* member = members.Get(userId);
    // A loaded list without this player overrules the profile: the guild is hidden again and
    // noGuild appears.
    SetHasGuild(member != nullptr);
    if (!member) return;
    static constexpr LocText::Text points{"locid.profile.contribution", "Contribution points: {N}"};
    textRole->SetText(GuildRole::GetName(member->role));
    textCP->SetText(points({member->cp}));
    const auto onGuild = [this](const GuildService::Guild& guild) {
        if (guild && guild->id == guildId) guildView->Setup(*guild);
    };
    GuildService::GetGuild(guildId, {this, onGuild}, FetchMode::Auto);
}
