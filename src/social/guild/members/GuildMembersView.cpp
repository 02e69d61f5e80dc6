/*
 * Ties together a guild's member list, the player's own row, the title and a row menu. Setup gives
 * the guild to the list, and the list's events drive the rest: changed members update the title,
 * sorting updates the own row, and a tap opens the menu. The menu's handlers get a member's id
 * rather than a record, since the list may have changed while the menu was open. Muting, unmuting
 * and kicking all go through SendChange.
 */
#include "social/guild/members/GuildMembersView.h"

#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/Label.h"
#include "localization/texts/GuildTexts.h"
#include "models/LoginData.h"
#include "social/guild/members/GuildMemberView.h"
#include "store/GameServerAPI.h"
#include "store/actions/GuildActions.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ToastHelper.h"
#include "ui/people/ProfileViewData.h"
#include "ui/widgets/choices/RowMenu.h"

REFLECT(GuildMembersView, Component) {
    FIELDS(members, yourView, tmpTitle, menu);
    METHODS(OnClickGPCalculation);
}

void GuildMembersView::OnCreated() {
    members->onClick.Add(this, &GuildMembersView::OpenMenu);
    members->onChanged.Add(this, &GuildMembersView::OnMembersChanged);
    members->onSorted.Add(this, &GuildMembersView::UpdateOwnRow);
    // The menu is opened with both a row and an id, so it has to learn which member a row holds
    // after each filling.
    members->onRowFilled.Add(this,
                             [this](const GuildMemberView* row) { menu->OnRowFilled(row, row->GetId()); });
    yourView->onClick.Add(this, &GuildMembersView::OpenMenu);
}

void GuildMembersView::OnFirstFrame() {
    // The member limit in the title comes from the store's guild data, not from the member list,
    // so the title has to follow that data too.
    Follow<AllGuildData>(this, &GuildMembersView::UpdateTitle);
}

void GuildMembersView::Setup(const std::string& guildId) {
    // The menu may still belong to a member of the guild shown before, so it closes before the
    // list changes. Delegated Vexos are requested just for the player's own guild, as only its
    // rows show assigned counts.
    menu->Close();
    members->Setup(guildId);
    if (guildId == GuildService::MyGuild().guildID) GuildService::GetDelegatedVexos({});
}

void GuildMembersView::OnMembersChanged() {
    // Without this, the menu could stay open for a member who is no longer in the list.
    if (!members->Find(menu->GetId())) menu->Close();
    UpdateTitle();
}

void GuildMembersView::UpdateTitle() {
    const auto guild = GameServerAPI::Store()->GetAllGuilds()->Get(members->GetGuildId());
    const std::string count = std::to_string(members->GetAll().size());
    static constexpr LocText::Text title{"locid.guild.members.title", "Members ({N})"};
    // With 12 members and a limit of 50, the count is "12/50". Until the guild is in the store, it
    // is just "12".
    tmpTitle->SetText(title({guild ? count + "/" + std::to_string(guild->memberLimits) : count}));
}

void GuildMembersView::UpdateOwnRow() {
    // The lowercase id is the key for both the member and the rank. The own row is hidden when the
    // player isn't in the guild shown. It is filled after sorting, because the rank depends on the
    // order.
    const std::string myId = Letters::Lower(GameServerAPI::Store()->GetLoginData()->userId);
    const GuildMember* me = members->Find(myId);
    yourView->GetObject()->SetActive(me != nullptr);
    if (me) yourView->Setup(*me, members->GetRank(myId));
}

void GuildMembersView::OnClickGPCalculation() {
    UIManager::Instance()->Show(ViewNames::GPCalculation);
}

/// Unlike other rights, muting doesn't depend on ranks: commanders can also mute the owner.
static bool CanMute(const GuildMember& member) {
    // The guilds are compared because this page can also show a guild that the player doesn't
    // belong to.
    const UserGuild mine = GuildService::MyGuild();
    return RemoteConfigRoot::Current().chat.featureMute && mine.CanMute() && mine.guildID == member.guildID &&
           !GameServerAPI::Store()->GetLoginData()->IsMe(member.clientID);
}

void GuildMembersView::OpenMenu(const GuildMemberView* row) {
    // The row knows only the id, so the rights are checked against the list's current record. A
    // tap on a member who is no longer there does nothing.
    const GuildMember* member = members->Find(row->GetId());
    if (!member) return;
    static constexpr LocText::Text profile{"locid.guild.member.profile", "Profile"},
        changeRole{"locid.guild.member.role", "Change role"}, mute{"locid.guild.member.mute", "Mute"},
        unmute{"locid.guild.member.unmute", "Unmute"};
    std::vector<RowMenu::Entry> entries;
    const auto offer = [this, &entries](const LocText::Text& text, auto onClick) {
        entries.push_back({text(), {this, onClick}});
    };
    offer(profile, &GuildMembersView::OnViewProfile);
    if (GuildService::ICanChangeRole(*member)) offer(changeRole, &GuildMembersView::OnChangeRole);
    // The two conditions exclude each other, so the menu offers either mute or unmute, or neither
    // if the player may not mute this member.
    if (CanMute(*member) && !member->IsMuted()) offer(mute, &GuildMembersView::OnMute);
    if (CanMute(*member) && member->IsMuted()) offer(unmute, &GuildMembersView::OnUnmute);
    if (GuildService::ICanKick(*member)) offer(LocText::Guild::KickMemberButton, &GuildMembersView::OnRemove);
    menu->Open(row, member->clientID, entries);
}

void GuildMembersView::OnViewProfile(const std::string& id) {
    UIManager::Instance()->Show(ViewNames::Profile, {.initData = ProfileViewData{id}});
}

void GuildMembersView::OnChangeRole(const std::string& id) {
    // Nothing opens if the member has left the list since the menu was opened.
    if (const GuildMember* member = members->Find(id))
        UIManager::Instance()->Show(ViewNames::GuildChangeRole, {.initData = *member});
}

void GuildMembersView::OnRemove(const std::string& id) {
    using namespace LocText::Guild;
    // The kick is sent only from the confirmation's callback. That callback outlives this call, so
    // it keeps its own copy of the id.
    members->Ask(id, KickMemberTitle(), KickMemberMessage(),
                 {.confirmText = KickMemberButton(), .cancelText = KeepMemberButton()},
                 {this, [this, id] { SendChange(StoreActions::Guild_KickMember(id)); }});
}

void GuildMembersView::OnMute(const std::string& id) {
    static constexpr LocText::Text done{"locid.guild.member.muted", "Mute Success!"};
    SendChange(StoreActions::Guild_Mute(id), done());
}

void GuildMembersView::OnUnmute(const std::string& id) {
    static constexpr LocText::Text done{"locid.guild.member.unmuted", "Unmute Success!"};
    SendChange(StoreActions::Guild_Unmute(id), done());
}

void GuildMembersView::SendChange(const ActionPtr& action, const std::string& successText) {
    // The text is copied into the callback, which runs after this function has returned. An empty
    // text, as for a kick, means that success is not announced.
    const auto reportSuccess = [successText] {
        if (!successText.empty()) ToastHelper::Show(successText);
    };
    change.Send(action, {this, reportSuccess});
}
